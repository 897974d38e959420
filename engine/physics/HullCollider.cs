/*
 * Keeps one mesh and has MeshForms check it, measure it and build at most one convex form from it.
 */
namespace Toybox;

/// <summary>The convex hull of a mesh.</summary>
public sealed class HullCollider : Collider
{
    [Authored] Mesh? mesh;

    /// <summary>The mesh whose corners span the hull.</summary>
    public Mesh? Mesh
    {
        get => mesh;
        set
        {
            if (!Refusal.Accept(this, MeshForms.Sound(value), "mesh")) return;
            mesh = value;
            Reshape();
        }
    }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool convex)
    {
        Forms.Clear();
        // A missing, empty or unsound mesh, or a scale of zero on one axis, leaves the collider
        // without forms.
        if (MeshForms.Hull(this, mesh, place, centreOfMass) is { } form) Forms.Add(form);
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world) => MeshForms.BoundsOf(mesh, world);
}
