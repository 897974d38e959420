namespace KZ.Utils;

/// <summary>Gives a mesh other bounds, for a shader that moves its vertices out of the usual ones.</summary>
public sealed class MeshBoundsChanger : Component
{
    /// <summary>The renderer on this object unless set.</summary>
    public MeshRenderer? _meshRend;

    /// <summary>Changes the mesh for all who show it; else this renderer gets a copy.</summary>
    public bool _sharedMesh;

    /// <summary><see cref="_scale"/> multiplies the extents; else it replaces them.</summary>
    public bool _scaleCurrent;

    public Vector3 _scale = Vector3.One;

    protected override void OnCreated()
    {
        if (_meshRend == null) _meshRend = Get<MeshRenderer>();
        if (_meshRend == null || _meshRend.Mesh == null) return;
        if (!_sharedMesh) _meshRend.Mesh = _meshRend.Mesh.Copy();
        ref var bounds = ref _meshRend.Mesh.Bounds;
        bounds.Extents = _scaleCurrent ? bounds.Extents * _scale : _scale;
    }
}
