namespace Toybox;

/// <summary>The place of an object: position, rotation and scale below its parent. For a body it is the physics pose.</summary>
/// <remarks>
/// Left-handed: x right, y up, z forward. What is drawn lies between the last two physics steps; code that places cameras,
/// name bars or effects at a moving body reads the drawn pose.
/// </remarks>
public class Transform : Component
{
    readonly List<Transform> children = [];
    Transform? parent;
    Vector3 localPosition;
    Quaternion localRotation = Quaternion.Identity;
    Vector3 localScale = Vector3.One;

    bool worldKnown;
    Matrix4x4 world = Matrix4x4.Identity;
    Quaternion worldRotation = Quaternion.Identity;

    bool drawnPoseDiffers, hasDrawnPose;
    Vector3 drawnPosition;
    Quaternion drawnRotation;

    /// <summary>Raised when the world pose may have changed since it was last read.</summary>
    internal Action? Moved;

    public Transform? Parent => parent;
    public int ChildCount => children.Count;
    public Transform GetChild(int index) => children[index];

    /// <summary>The topmost transform above this one, or itself.</summary>
    public Transform Root
    {
        get
        {
            var root = this;
            while (root.parent is not null) root = root.parent;
            return root;
        }
    }

    /// <summary>The place among the siblings; writing it moves the object there.</summary>
    public int Index
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            if (!siblings.Remove(this)) return;
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            if (parent is not null) parent.ChildrenChanged();
        }
    }

    List<Transform> Siblings => parent is not null ? parent.children : GameObject.OwnScene is { } scene ? scene.RootTransforms : [this];

    public Vector3 LocalPosition
    {
        get => localPosition;
        set
        {
            if (localPosition == value) return;
            localPosition = value;
            Invalidate();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value) return;
            localRotation = value;
            Invalidate();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value) return;
            localScale = value;
            Invalidate();
        }
    }

    public Vector3 Position
    {
        get => WorldMatrix.Translation;
        set => LocalPosition = parent is null ? value : parent.PointToLocal(value);
    }

    public Quaternion Rotation
    {
        get
        {
            Refresh();
            return worldRotation;
        }
        set => LocalRotation = parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * value);
    }

    /// <summary>The scale in world space along the object's own axes; an approximation below rotated, unevenly scaled parents.</summary>
    public Vector3 WorldScale
    {
        get
        {
            if (parent is null) return localScale;
            var straight = WorldMatrix * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Rotation));
            return new Vector3(straight.M11, straight.M22, straight.M33);
        }
    }

    /// <summary>Angles in degrees from 0 to below 360; they turn about z, then x, then y.</summary>
    public Vector3 EulerAngles
    {
        get => Maths.ToEuler(Rotation);
        set => Rotation = Maths.FromEuler(value);
    }

    public Vector3 LocalEulerAngles
    {
        get => Maths.ToEuler(localRotation);
        set => LocalRotation = Maths.FromEuler(value);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>The direction in which the object looks; writing it turns the object there and keeps it upright.</summary>
    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => Rotation = Maths.LookRotation(value, Vector3.UnitY);
    }

    public Matrix4x4 WorldMatrix
    {
        get
        {
            Refresh();
            return world;
        }
    }

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, WorldMatrix);
    public Vector3 PointToLocal(Vector3 point) =>
        Matrix4x4.Invert(WorldMatrix, out var inverse) ? Vector3.Transform(point, inverse) : Vector3.Zero;

    /// <summary>Rotates a direction from the object's space into the world's; its length stays.</summary>
    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);
    public Vector3 DirectionToLocal(Vector3 direction) => Vector3.Transform(direction, Quaternion.Inverse(Rotation));

    /// <summary>Converts the difference of two points from the object's space into the world's, scale included.</summary>
    public Vector3 VectorToWorld(Vector3 local) => Vector3.TransformNormal(local, WorldMatrix);

    /// <summary>Sets position and rotation in one go.</summary>
    public void SetPose(Vector3 position, Quaternion rotation)
    {
        if (parent is not null)
        {
            position = parent.PointToLocal(position);
            rotation = Quaternion.Normalize(Quaternion.Inverse(parent.Rotation) * rotation);
        }
        if (localPosition == position && localRotation == rotation) return;
        localPosition = position;
        localRotation = rotation;
        Invalidate();
    }

    /// <summary>Turns the object so that it looks at a point.</summary>
    public void LookAt(Vector3 point, Vector3? up = null)
    {
        if (point != Position) Rotation = Maths.LookRotation(point - Position, up ?? Vector3.UnitY);
    }

    /// <summary>Hangs the object below another one, or at the top of its scene; the world pose stays unless told otherwise.</summary>
    public void SetParent(Transform? to, bool keepWorld = true)
    {
        // A destroyed parent counts as null.
        if (to == null) to = null;
        if (Destroyed || GameObject.BeingDestroyed || ReferenceEquals(to, parent)) return;
        if (to is not null && to.IsBelow(this))
        {
            Log.Warning("An object cannot hang below itself.", this);
            return;
        }

        var position = Position;
        var rotation = Rotation;
        var scale = WorldScale;
        var formerRoot = Root.GameObject;

        if (parent is not null) DetachFromParent();
        else GameObject.OwnScene?.Remove(GameObject);

        parent = to;
        if (to is not null)
        {
            to.children.Add(this);
            GameObject.Dormant = false;
            GameObject.OwnScene = null;
        }
        else if (formerRoot.Dormant)
        {
            Recipe.AddRoot(GameObject);
        }
        else
        {
            (formerRoot.OwnScene ?? Scenes.Active).Add(GameObject);
        }

        Invalidate();
        RefreshDrawnPose();
        if (keepWorld)
        {
            SetPose(position, rotation);
            if (to is not null)
            {
                var above = to.WorldScale;
                scale = new Vector3(Divide(scale.X, above.X), Divide(scale.Y, above.Y), Divide(scale.Z, above.Z));
            }
            LocalScale = scale;
        }
        ParentChanged(keepWorld);
        if (to is not null) to.ChildrenChanged();
        GameObject.RefreshActive();

        static float Divide(float a, float b) => b == 0 ? a : a / b;
    }

    /// <summary>Whether this is the other transform or hangs somewhere below it.</summary>
    public bool IsBelow(Transform other)
    {
        for (var at = this; at is not null; at = at.parent)
            if (ReferenceEquals(at, other)) return true;
        return false;
    }

    /// <summary>The descendant at a path such as "a/b"; inactive ones too.</summary>
    public Transform? Find(string path)
    {
        var at = this;
        foreach (var part in path.Split('/'))
        {
            var next = at.children.Find(child => child.GameObject.Name == part);
            if (next is null) return null;
            at = next;
        }
        return at;
    }

    /// <summary>The first transform below this one with exactly that name, depth first; inactive ones too.</summary>
    public Transform? FindDeep(string name)
    {
        foreach (var child in children)
        {
            if (child.GameObject.Name == name) return child;
            if (child.FindDeep(name) is { } found) return found;
        }
        return null;
    }

    /// <summary>The position at which the object is drawn in this frame.</summary>
    public Vector3 DrawnPosition => DrawnMatrix.Translation;

    /// <summary>Moves the object so that it is drawn at a position, also below a body that is drawn between two steps.</summary>
    public void PlaceDrawn(Vector3 position)
    {
        if (parent is null) LocalPosition = position;
        else if (Matrix4x4.Invert(parent.DrawnMatrix, out var into)) LocalPosition = Vector3.Transform(position, into);
    }

    /// <summary>The rotation with which the object is drawn in this frame.</summary>
    public Quaternion DrawnRotation =>
        !drawnPoseDiffers ? Rotation : hasDrawnPose ? drawnRotation : Quaternion.Normalize(parent!.DrawnRotation * localRotation);

    /// <summary>The world matrix that this frame is drawn with.</summary>
    public Matrix4x4 DrawnMatrix =>
        !drawnPoseDiffers ? WorldMatrix : hasDrawnPose ? Compose(WorldScale, drawnRotation, drawnPosition) : LocalMatrix * parent!.DrawnMatrix;

    /// <summary>Draws the object and all below it at a pose other than the physics one, until the next call.</summary>
    internal void SetDrawn(Vector3 position, Quaternion rotation)
    {
        drawnPosition = position;
        drawnRotation = rotation;
        if (hasDrawnPose) return;
        hasDrawnPose = true;
        RefreshDrawnPose();
    }

    /// <summary>Draws the object at its physics pose again.</summary>
    internal void ClearDrawn()
    {
        if (!hasDrawnPose) return;
        hasDrawnPose = false;
        RefreshDrawnPose();
    }

    /// <summary>An empty transform of the same kind, for a copy.</summary>
    internal virtual Transform NewOfKind() => new();

    /// <summary>Called when the object has got another parent.</summary>
    internal virtual void ParentChanged(bool keptWorld) { }

    /// <summary>Called when children were added, removed or reordered.</summary>
    internal virtual void ChildrenChanged() { }

    internal void DetachFromParent()
    {
        if (parent is null) return;
        parent.children.Remove(this);
        parent.ChildrenChanged();
        parent = null;
    }

    internal Matrix4x4 LocalMatrix => Compose(localScale, localRotation, localPosition);

    static Matrix4x4 Compose(Vector3 scale, Quaternion rotation, Vector3 position)
    {
        var matrix = Matrix4x4.CreateFromQuaternion(rotation);
        matrix.M11 *= scale.X; matrix.M12 *= scale.X; matrix.M13 *= scale.X;
        matrix.M21 *= scale.Y; matrix.M22 *= scale.Y; matrix.M23 *= scale.Y;
        matrix.M31 *= scale.Z; matrix.M32 *= scale.Z; matrix.M33 *= scale.Z;
        matrix.Translation = position;
        return matrix;
    }

    void Refresh()
    {
        if (worldKnown) return;
        world = LocalMatrix;
        worldRotation = localRotation;
        if (parent is not null)
        {
            world *= parent.WorldMatrix;
            worldRotation = Quaternion.Normalize(parent.worldRotation * localRotation);
        }
        worldKnown = true;
    }

    void Invalidate()
    {
        // The children of a stale transform are stale already.
        if (!worldKnown) return;
        worldKnown = false;
        Moved?.Invoke();
        foreach (var child in children) child.Invalidate();
    }

    void RefreshDrawnPose()
    {
        drawnPoseDiffers = hasDrawnPose || (parent is not null && parent.drawnPoseDiffers);
        foreach (var child in children) child.RefreshDrawnPose();
    }
}
