using Costumes;
using Voriz;

namespace KZ.Visual;

/// <summary>Replaces the tint of a player with a reserved colour by a special skin. Each machine does so on its own.</summary>
public sealed partial class KZMaterialesEspeciales : Component
{
    Actor _actor = null!;
    KZTipoEspecial _aplicado;
    readonly Dictionary<Renderer, Material[]> _originales = [];
    readonly Dictionary<MeshRenderer, (bool Enabled, Material[] Materials, Mesh? Mesh, bool CastsShadows)> _huesos = [];
    bool _huesosVisibles = true;
    readonly List<GameObject> _esqueleto = [];
    readonly List<Renderer> _esqueletoRender = [], _ocultos = [];
    bool _esqueletoVisible = true;
    int _versionAjustes = -1;

    /// <summary>The number of the skeleton's bones.</summary>
    public int PiezasEsqueleto => _esqueleto.Count;

    /// <summary>The number of body parts that are drawn as bones inside slime.</summary>
    public int HuesosTotales => _huesos.Count;

    /// <summary>Whether bones are shown. They follow the rig, and not the limbs as they are drawn.</summary>
    public bool ShowsBones => _esqueleto.Count + _huesos.Count > 0;

    /// <summary>The number of bones inside slime that are drawn.</summary>
    public int HuesosEncendidos() => _huesos.Keys.Count(static bone => bone != null && bone.Enabled);

    /// <summary>Whether a person plays the bruiser.</summary>
    public static bool EsPersona(Actor actor) => !actor.IsAI && actor.ControlledBy != Actor.ControlledTypes.AI;

    /// <summary>Whether a renderer draws the plain shape of a body part, other than the ball.</summary>
    public static bool EsColisionadorDelCuerpo(Renderer renderer) =>
        renderer is MeshRenderer && renderer.Name.StartsWith("actor_") && renderer.Name.EndsWith("_collider") && !renderer.Name.Contains("ball");

    /// <summary>Applies the skin of a reserved colour, or removes a skin for a plain colour.</summary>
    /// <returns>Whether the bruiser has a skin now, and must not be tinted.</returns>
    public static bool Aplicar(Actor? actor, Colour color)
    {
        if (actor == null) return false;
        var tipo = EsPersona(actor) ? TipoDe(color) : KZTipoEspecial.Ninguno;
        var skin = actor.Get<KZMaterialesEspeciales>();
        if (skin == null)
        {
            if (tipo == KZTipoEspecial.Ninguno) return false;
            skin = actor.GameObject.Add<KZMaterialesEspeciales>();
            skin._actor = actor;
            if (actor.CostumeCompRef != null) actor.CostumeCompRef.OnCostumeSet += skin.AlCambiarRopa;
        }
        skin.Poner(tipo);
        return tipo != KZTipoEspecial.Ninguno;
    }

    /// <summary>Applies a skin, after removing the last one.</summary>
    public void Poner(KZTipoEspecial tipo)
    {
        if (tipo == _aplicado) return;
        Restaurar();
        if (tipo == KZTipoEspecial.Ninguno) return;
        _aplicado = tipo;
        if (tipo == KZTipoEspecial.Esqueleto)
        {
            PonerEsqueleto();
            return;
        }
        foreach (var renderer in GetAllInChildren<Renderer>(inactive: true))
        {
            if (tipo == KZTipoEspecial.Slime && EsColisionadorDelCuerpo(renderer)) TurnToBone((MeshRenderer)renderer);
            else if (renderer is SkinnedRenderer or MeshRenderer) ReplaceMaterials(renderer);
        }
    }

    /// <summary>Removes the skin and restores the bruiser's own look.</summary>
    public void Restaurar()
    {
        foreach (var (renderer, materials) in _originales)
            if (renderer != null) renderer.Materials = materials;
        _originales.Clear();
        foreach (var (bone, before) in _huesos)
        {
            if (bone == null) continue;
            (bone.Enabled, bone.SharedMaterials, bone.Mesh, bone.CastsShadows) = before;
            if (!before.Enabled) _actor.CostumeCompRef.Live()?.LeaveHidden(bone);
        }
        _huesos.Clear();
        _huesosVisibles = true;
        QuitarEsqueleto();
        _aplicado = KZTipoEspecial.Ninguno;
    }

    /// <summary>Hides the bruiser's own skin and adds the bones. Costumes stay visible.</summary>
    public void PonerEsqueleto()
    {
        if (_actor.CostumeCompRef.Live() is not { } costume || !KZEsqueletoSkin.Disponible) return;
        foreach (var skin in costume.OwnSkin)
        {
            if (skin.ForcedOff) continue;
            skin.ForcedOff = true;
            _ocultos.Add(skin);
        }
        // Costume items that share the skin's colour are tinted here, because they get no tint while this skin is on.
        _actor.Tint("Primary", KZEsqueletoSkin.ColorHueso);

        _versionAjustes = KZEsqueletoAjustes.Version;
        _esqueleto.AddRange(KZEsqueletoSkin.Poner(_actor));
        if (KZEsqueletoSkin.Registro) Log.Info($"[Esqueleto] PonerEsqueleto: {_esqueleto.Count} piezas (t={Clock.Frame})");
        _esqueletoRender.AddRange(_esqueleto.SelectMany(static piece => piece.GetAllInChildren<Renderer>(inactive: true)));
        _esqueletoVisible = true;
    }

    public void QuitarEsqueleto()
    {
        if (KZEsqueletoSkin.Registro && _esqueleto.Count > 0)
            Log.Info($"[Esqueleto] QuitarEsqueleto: {_esqueleto.Count} piezas (t={Clock.Frame})\n{System.Environment.StackTrace}");
        foreach (var skin in _ocultos)
            if (skin != null) skin.ForcedOff = false;
        _ocultos.Clear();
        foreach (var piece in _esqueleto) piece.Destroy();
        _esqueleto.Clear();
        _esqueletoRender.Clear();
    }

    /// <summary>Applies the skin again to a new costume.</summary>
    public void AlCambiarRopa()
    {
        if (KZEsqueletoSkin.Registro) Log.Info($"[Esqueleto] AlCambiarRopa aplicado={_aplicado} (t={Clock.Frame})");
        var worn = _aplicado;
        if (worn == KZTipoEspecial.Ninguno) return;
        Restaurar();
        Poner(worn);
    }

    protected override void OnLateFrame()
    {
        if (_aplicado == KZTipoEspecial.Esqueleto && _versionAjustes != KZEsqueletoAjustes.Version)
        {
            QuitarEsqueleto();
            PonerEsqueleto();
            _esqueletoVisible = true;
        }

        var shown = _actor.CostumeCompRef.Live()?.Body.Live() is not { } body || body.ActiveAndEnabled;
        if (_esqueletoRender.Count > 0 && shown != _esqueletoVisible) Show(_esqueletoRender, _esqueletoVisible = shown);
        if (_huesos.Count > 0 && shown != _huesosVisibles) Show(_huesos.Keys, _huesosVisibles = shown);
    }

    protected override void OnDestroyed()
    {
        if (Get<ActorCostume>().Live() is { } costume) costume.OnCostumeSet -= AlCambiarRopa;
    }

    static void Show(IEnumerable<Renderer> renderers, bool shown)
    {
        foreach (var renderer in renderers)
            if (renderer != null) renderer.Enabled = shown;
    }

    void TurnToBone(MeshRenderer part)
    {
        if (Hueso().Live() is not { } bone) return;
        _huesos[part] = (part.Enabled, part.SharedMaterials, part.Mesh, part.CastsShadows);
        part.SharedMaterial = bone;
        part.Enabled = true;
        part.CastsShadows = false;
        part.Mesh = BuiltIn.Get<Mesh>(SlimeBones + part.Name).Live() ?? part.Mesh;
    }

    void ReplaceMaterials(Renderer renderer)
    {
        Material[]? covered = null;
        for (var slot = 0; slot < renderer.SharedMaterials.Length; slot++)
        {
            if (Replacement(renderer, renderer.SharedMaterials[slot]).Live() is not { } replacement) continue;
            covered ??= [.. _originales[renderer] = renderer.Materials];
            covered[slot] = replacement;
        }
        // Set as the renderer's own materials, or the next tint would copy them all and separate an item from its materials. Tints find
        // materials by name and skip these.
        if (covered is not null) renderer.Materials = covered;
    }

    Material? Replacement(Renderer renderer, Material material)
    {
        if (material == null) return null;
        if (material.Name.Contains("Primary")) return MaterialDe(_aplicado, material);
        return _aplicado == KZTipoEspecial.Oro && renderer.Name.Contains("head_skinnedMesh") ? OjosNegros(material) : null;
    }
}
