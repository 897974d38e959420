namespace Toybox;

/// <summary>Clips everything below the object to its rectangle, or to the shape of its picture.</summary>
public sealed class Clip : Component
{
    static readonly Property Mask = "_Mask", MaskX = "_MaskX", MaskY = "_MaskY", MaskPart = "_MaskPart";

    Vector3 toX, toY;
    Sprite? sprite;

    /// <summary>Whether the solid part of the image on the same object clips, instead of the rectangle.</summary>
    public bool ByPicture { get; set => Change(ref field, value); }

    /// <summary>Whether the clipping image is drawn itself.</summary>
    public bool ShowPicture { get; set => Change(ref field, value); } = true;

    /// <summary>The material that masks by the picture.</summary>
    internal Material? Material { get; private set; }

    /// <summary>Whether a point of the canvas is on a solid part of the picture.</summary>
    internal bool Contains(Vector2 point)
    {
        if (sprite == null) return true;
        var at = new Vector2(Vector3.Dot(new Vector3(point, 1), toX), Vector3.Dot(new Vector3(point, 1), toY));
        var texture = sprite.Texture;
        return sprite.Uv.Contains(at) && texture.GetPixel((int)(at.X * texture.Width), (int)(at.Y * texture.Height)).A > 0.5f;
    }

    /// <summary>Updates the mask to the picture's place on the canvas; true when that has changed.</summary>
    internal bool Update(in Matrix4x4 toCanvas)
    {
        var image = Get<Image>();
        var now = image != null ? image.Sprite : null;
        if (now == null || !Matrix4x4.Invert(toCanvas, out var inverse))
        {
            var had = Material is not null;
            Material = null;
            sprite = null;
            return had;
        }
        var rect = Area!.Rect;
        var uv = now.FaceUv;
        float wide = uv.Width / Math.Max(rect.Width, 1e-3f), high = uv.Height / Math.Max(rect.Height, 1e-3f);
        var x = new Vector3(inverse.M11 * wide, inverse.M21 * wide, (inverse.M41 - rect.X) * wide + uv.X);
        var y = new Vector3(inverse.M12 * high, inverse.M22 * high, (inverse.M42 - rect.Y) * high + uv.Y);
        if (x == toX && y == toY && ReferenceEquals(sprite, now)) return false;
        toX = x;
        toY = y;
        sprite = now;
        if (!Application.CanDraw) return true;
        Material ??= Material.Make("Toybox/Masked");
        if (Material is null) return true;
        Material.SetTexture(Mask, now.Texture);
        Material.SetVector(MaskX, new Vector4(x, 0));
        Material.SetVector(MaskY, new Vector4(y, 0));
        Material.SetVector(MaskPart, new Vector4(now.Uv.Min, now.Uv.Max.X, now.Uv.Max.Y));
        return true;
    }

    protected override void OnEnabled() => CanvasChanges.Order = true;
    protected override void OnDisabled() => CanvasChanges.Order = true;

    static void Change(ref bool field, bool value)
    {
        if (field == value) return;
        field = value;
        CanvasChanges.Order = true;
    }
}
