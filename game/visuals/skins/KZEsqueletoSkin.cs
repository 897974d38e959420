using Costumes;
using Voriz;
using static KZ.Visual.KZMaterialesEspeciales;

namespace KZ.Visual;

/// <summary>Builds the fifteen bones of the skeleton skin, and fits them to a rig in its rest pose.</summary>
public static partial class KZEsqueletoSkin
{
    /// <summary>The key of the template with the bones' meshes. The origin of each is at the joint where the bone begins.</summary>
    public const string Recurso = "KZMateriales/KZEsqueleto";

    public static readonly Colour ColorHueso = new(0.93f, 0.89f, 0.78f);

    /// <summary>The emission colour, which lets the bones glow in the dark.</summary>
    static readonly Colour Afterglow = new(0.15f, 0.3f, 0.16f);

    /// <summary>Whether to log when a skeleton is put on or taken off.</summary>
    public static bool Registro;

    static readonly Dictionary<string, Molde> _moldes = [];
    static readonly Dictionary<string, Transform> _partesReposo = [];
    static GameObject? _modelo, _prefabReposo;
    static Material? _material, _ojos;
    static bool _cargado;

    /// <summary>A bone's mesh, measured with the rotation and scale that the model gives it.</summary>
    /// <param name="eje">The direction from the mesh's origin to its centre.</param>
    /// <param name="largo">Twice the distance from the origin to the centre.</param>
    sealed record Molde(Mesh malla, Vector3 eje, float largo, Bounds limites, Quaternion giro, Vector3 escala);

    /// <summary>The measurements of a part of the rig.</summary>
    /// <param name="real">The part of the live bruiser.</param>
    /// <param name="m">The part's rest pose, in the root's space.</param>
    /// <param name="ancla">The joint's anchor in the part's local space, like the bounds of its mesh.</param>
    sealed record ParteRef(Transform real, Matrix4x4 m, bool hayAncla, Vector3 ancla, bool hayMalla, Bounds malla);

    enum Alineado { Centro, Arriba }

    /// <summary>The number of parts of the last skeleton that were measured on the template and not on the live bruiser.</summary>
    public static int PartesDeReposo { get; private set; }

    /// <summary>Whether the meshes of the bones are available.</summary>
    public static bool Disponible
    {
        get
        {
            Cargar();
            return _moldes.Count > 0;
        }
    }

    /// <summary>
    /// Attaches the bones to a bruiser's parts. They belong to the caller. A bone whose part or mesh is missing is left out.
    /// </summary>
    public static List<GameObject> Poner(Actor? actor)
    {
        List<GameObject> made = [];
        if (!Disponible || actor == null || actor.bodyHandeler.Live() is not { } body) return made;
        PartesDeReposo = 0;
        var head = Ref(actor, body.Head);
        var chest = Ref(actor, body.Chest);
        var waist = Ref(actor, body.Waist is { Found: true } ? body.Waist : body.Stomach);
        var stomach = Ref(actor, body.Stomach);
        var hips = Ref(actor, body.Hips);
        Ref(actor, body.Crotch);
        Limb leftArm = Measure(body.LeftArm, body.LeftForarm, body.LeftHand);
        Limb rightArm = Measure(body.RightArm, body.RightForarm, body.RightHand);
        Limb leftLeg = Measure(body.LeftThigh, body.LeftLeg, body.LeftFoot);
        Limb rightLeg = Measure(body.RightThigh, body.RightLeg, body.RightFoot);
        if (chest is null) return made;

        var baseRot = Maths.LookRotation(Vector3.TransformNormal(Vector3.UnitZ, chest.m), Vector3.TransformNormal(Vector3.UnitY, chest.m));
        var up = Vector3.Transform(Vector3.UnitY, baseRot);
        AddArm("_Izq", leftArm);
        AddArm("_Der", rightArm);
        AddLeg("_Izq", leftLeg);
        AddLeg("_Der", rightLeg);
        var skull = Encajar(made, "Craneo", head, [head], baseRot, Alineado.Arriba);
        var ribs = Encajar(made, "Pecho", chest, [chest], baseRot, Alineado.Arriba);
        var pelvis = PonerPelvis(made, hips, leftLeg.Upper, rightLeg.Upper, baseRot);
        var collar = ribs.Centre + up * 0.85f * ribs.Extents.Y;
        Largo(made, "Cuello", head, skull.Centre - up * 0.8f * skull.Extents.Y, collar, baseRot);
        Largo(made, "Columna", waist ?? stomach, collar, pelvis.Centre + up * 0.6f * pelvis.Extents.Y, baseRot);
        return made;

        Limb Measure(BodyPart upper, BodyPart lower, BodyPart end) => new(Ref(actor, upper), Ref(actor, lower), Ref(actor, end));

        void AddArm(string side, Limb arm)
        {
            Largo(made, "Humero" + side, arm.Upper, Inicio(arm.Upper), Inicio(arm.Lower), baseRot);
            Largo(made, "Antebrazo" + side, arm.Lower, Inicio(arm.Lower), Inicio(arm.End), baseRot);
            Largo(made, "Mano" + side, arm.End, Inicio(arm.End), Extremo(arm.End, Inicio(arm.Lower)), baseRot);
        }

        void AddLeg(string side, Limb leg)
        {
            Largo(made, "Voriz" + side, leg.Upper, Inicio(leg.Upper), Inicio(leg.Lower), baseRot);
            var ankle = leg.End is not null ? Inicio(leg.End) : Extremo(leg.Lower, Inicio(leg.Upper));
            Largo(made, "Tibia" + side, leg.Lower, Inicio(leg.Lower), ankle, baseRot);
        }
    }

    readonly record struct Limb(ParteRef? Upper, ParteRef? Lower, ParteRef? End);

    static void Cargar()
    {
        if (_cargado) return;
        _cargado = true;
        _modelo = BuiltIn.Get<Template>(Recurso).Live()?.Specimen;
        if (_modelo == null)
        {
            Log.Warning("[Esqueleto] Falta Resources/KZMateriales/KZEsqueleto (importa KZEsqueleto.fbx).");
            return;
        }
        foreach (var bone in _modelo.GetAllInChildren<MeshRenderer>(inactive: true))
        {
            if (bone.Mesh == null) continue;
            var (turn, scale) = (bone.Transform.LocalRotation, bone.Transform.LocalScale);
            var box = Transformar(bone.Mesh.Bounds, Maths.Pose(default, turn, scale));
            var axis = box.Centre.LengthSquared() > 1e-6f ? Vector3.Normalize(box.Centre) : Vector3.UnitY;
            _moldes[bone.Name] = new Molde(bone.Mesh, axis, 2 * box.Centre.Length(), box, turn, scale);
        }

        if (Shader.Find(Vinyl).Live() is not { } vinyl) return;
        _material = new Material(vinyl) { Name = "KZ Hueso esqueleto", Colour = ColorHueso };
        _material.SetFloat(IdMetal, 0);
        _material.SetFloat(IdSuave, 0.3f);
        _ojos = new Material(_material) { Name = "KZ Ojos esqueleto", Colour = new Colour(0.02f, 0.02f, 0.02f) };
        _ojos.SetFloat(IdSuave, 0.7f);
        _material.SetColour(IdEmision, Afterglow);
    }

    /// <summary>A part of the template's rig, which is always in its rest pose. The live bruiser's pose changes in every frame.</summary>
    static Transform? BuscarReposo(string name)
    {
        if (_prefabReposo == null)
        {
            _partesReposo.Clear();
            _prefabReposo = CostumePool.I.Live()?.BruiserResources.Live()?.GetData<Template>("Player").Live()?.Specimen;
            if (_prefabReposo == null) return null;
            foreach (var part in _prefabReposo.GetAllInChildren<Transform>(inactive: true)) _partesReposo.TryAdd(part.Name, part);
        }
        return _partesReposo.GetValueOrDefault(name);
    }

    static ParteRef? Ref(Actor actor, BodyPart? part)
    {
        if (part is not { Found: true }) return null;
        var measured = part.PartTransform;
        var root = actor.Transform;
        if (BuscarReposo(measured.Name).Live() is { } resting)
        {
            measured = resting;
            root = _prefabReposo!.Transform;
            PartesDeReposo++;
        }
        Matrix4x4.Invert(root.WorldMatrix, out var toRoot);
        var joint = measured.Get<Joint>();
        var mesh = measured.Get<MeshRenderer>().Live()?.Mesh;
        return new ParteRef(part.PartTransform, measured.WorldMatrix * toRoot,
            joint != null, joint != null ? joint.Anchor : default, mesh != null, mesh != null ? mesh.Bounds : default);
    }

    internal static void ResetStatics()
    {
        _moldes.Clear();
        _partesReposo.Clear();
        _modelo = null;
        _prefabReposo = null;
        _material = null;
        _ojos = null;
        _cargado = false;
        Registro = false;
        PartesDeReposo = 0;
    }
}
