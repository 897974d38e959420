namespace KZ.Stages.Elevators;

/// <summary>
/// Shows a glow only while the spark particles of a parent object play. Added automatically to every such glow of a scene.
/// </summary>
public sealed class KZVolumeLightChispas : Component
{
    /// <summary>Name of the shader that identifies a glow.</summary>
    public const string NombreShader = "Unlit/VolumeLight";

    ParticleSystem? _chispas;
    MeshRenderer? _renderer;

    /// <summary>Prepares all loaded scenes, and those that load later.</summary>
    public static void Registrar()
    {
        Scenes.Loaded -= AlCargarEscena;
        Scenes.Loaded += AlCargarEscena;
        foreach (var scene in Scenes.All) Preparar(scene);
    }

    public static void AlCargarEscena(Scene scene, LoadMode mode) => Preparar(scene);

    public static void Preparar(Scene scene)
    {
        if (!scene.Loaded) return;
        foreach (var glow in scene.Roots.SelectMany(static root => root.GetAllInChildren<MeshRenderer>(inactive: true)))
        {
            if (glow.SharedMaterial.Live()?.Shader.Live()?.Name != NombreShader || glow.Get<KZVolumeLightChispas>() != null) continue;
            if (glow.Transform.Parent.Live()?.GetInParents<ParticleSystem>(inactive: true) is not { } sparks) continue;
            glow.GameObject.Add<KZVolumeLightChispas>(tie => (tie._chispas, tie._renderer) = (sparks, glow));
            glow.Enabled = false;
        }
    }

    protected override void OnLateFrame() => _renderer.Live()?.Enabled = _chispas != null && _chispas.GameObject.Active && _chispas.Playing;
}
