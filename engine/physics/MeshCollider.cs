namespace Toybox;

/// <summary>The triangles of a mesh, solid from outside. Dynamic bodies and triggers take its hull.</summary>
public sealed class MeshCollider : Collider
{
    [Authored] Mesh? mesh;
    [Authored] bool convex;

    /// <summary>The mesh whose triangles are touched.</summary>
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

    /// <summary>Whether the convex hull stands for the mesh also on fixed and kinematic things.</summary>
    public bool Convex
    {
        get => convex;
        set
        {
            if (convex == value) return;
            convex = value;
            Reshape();
        }
    }

    private protected override void Fit(in Matrix4x4 place, Vector3 centreOfMass, bool convex)
    {
        Forms.Clear();
        if (!convex && !this.convex) MeshForms.Triangles(this, mesh, place, centreOfMass, Forms);
        else if (MeshForms.Hull(this, mesh, place, centreOfMass) is { } form) Forms.Add(form);
    }

    private protected override Bounds BoundsOf(in Matrix4x4 world) => MeshForms.BoundsOf(mesh, world);
}
