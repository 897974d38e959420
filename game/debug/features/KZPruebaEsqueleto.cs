/*
 * Puts the skeleton skin on the player and checks it from fitting to removal, with pictures for
 * the eye along the way. Prueba dresses the player, sets the special skin colour that brings out
 * the bones, runs the checks in turn and then restores the old colour. The checks find the bones
 * by the name prefix Bone and their meshes by BoneLook, so a change of those names in the skin
 * must be made here too. ReplacesTheSkin has to run before PosesInOutfits, which changes the
 * clothes that it counts.
 */
using Costumes;
using KZ.Visual;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

/// <summary>
/// Tests the skeleton skin: that it fits, follows the body, hides with the bruiser, reacts to its settings and can be removed.
/// </summary>
public sealed partial class KZPruebaEsqueleto : FeatureTest
{
    const int Bones = 15;

    /// <summary>The prefixes of the names of a bone's object and of its mesh.</summary>
    const string Bone = "KZ Hueso ", BoneLook = "Malla";

    /// <summary>A preset with clothes, which the first check needs.</summary>
    const string FirstPreset = "BEAR";

    /// <summary>
    /// The words are looked for in the names of the costume pieces, without regard to case. An
    /// empty list leaves the player without clothes.
    /// </summary>
    static (string Name, string[] Garments)[] Outfits =>
    [
        ("esqueleto_A_sin_ropa", []),
        ("esqueleto_B_pantalones", ["securityPants"]),
        ("esqueleto_C_guantes", ["welderGloves"]),
        ("esqueleto_D_pantalones_y_guantes", ["securityPants", "welderGloves"]),
    ];

    public override string Prefix => "[Esqueleto] ";

    ActorCostume Costume => _jugador.CostumeCompRef!;
    BodyHandeler Rig => _jugador.bodyHandeler;
    int Pieces => _jugador.Get<KZMaterialesEspeciales>().Live()?.PiezasEsqueleto ?? 0;

    public static FeatureTest Lanzar() => new GameObject("KZ Prueba esqueleto").Add<KZPruebaEsqueleto>();

    protected override IEnumerator<Wait> Prueba()
    {
        yield return 2.5f;
        var presets = CostumePool.I!.m_CostumePresetDatabase!.CostumePresets.Select(static preset => preset.CostumeSaveEntry);
        // First throws if no preset has this name, so the test cannot go on with an undressed
        // player.
        yield return Wear(presets.First(static preset => preset.Name == FirstPreset));
        var colour = _jugador.primaryColor;
        KZEsqueletoSkin.Registro = true;
        // The colour is the switch for the skin; the old one is noted before and set again at the
        // end.
        _jugador.primaryColor = KZMaterialesEspeciales.EsqueletoPiel;
        yield return 0.5f;

        ReplacesTheSkin();
        ReachesTheJoints();
        yield return Wait.For(PosesInOutfits());
        yield return Wait.For(FollowsTheBody());
        yield return Wait.For(HidesWithTheBruiser());
        yield return Wait.For(FollowsItsSettings());
        yield return Wait.For(MedirProporciones(_jugador, _entrada));

        _jugador.primaryColor = colour;
        yield return 0.2f;
        // Removal is judged by two things: no bone object is left below the player, and body and
        // head are no longer forced off.
        var left = BonesOf(_jugador).Count;
        var visible = SkinIs(forcedOff: false);
        Resultado("quitar la skin", left == 0 && visible, $"huesos que quedan={left}, cuerpo y cabeza visibles otra vez={visible}");
        Fin();
    }

    /// <summary>The joint at which a part is attached to the one before it.</summary>
    static Vector3 Inicio(BodyPart p) =>
        p.PartTransform.Get<Joint>() is { } joint ? p.PartTransform.PointToWorld(joint.Anchor) : p.Position;

    /// <summary>
    /// Takes three pictures from 2.4 m away, aimed 15 cm below the chest. The directions are
    /// levelled, so a leaning chest does not tilt the camera's path.
    /// </summary>
    static void Capturas(Actor a, string prefijo)
    {
        var aim = Pecho(a) - Vector3.UnitY * 0.15f;
        var ahead = Level(a.bodyHandeler.Chest.Forward);
        var right = Vector3.Cross(Vector3.UnitY, ahead);
        From("frente", ahead, 0.35f);
        From("tres_cuartos", Level(ahead + right * 0.9f), 0.6f);
        From("lado", right, 0.3f);

        void From(string side, Vector3 way, float up) =>
            KZPruebaZombi.Captura($"{prefijo}_{side}.png", aim, aim + way * 2.4f + Vector3.UnitY * up);
    }

    static List<Transform> BonesOf(Actor a) => a.GetAllInChildren<Transform>().FindAll(static one => one.Name.StartsWith(Bone));

    static Transform? BoneOn(BodyPart part, string piece) => part.PartTransform.Find(Bone + piece);

    /// <summary>The visible renderers of the player, without the bones.</summary>
    List<Renderer> Clothes() => _jugador.GetAllInChildren<Renderer>().FindAll(static one =>
        one is { Enabled: true, ForcedOff: false } && !one.Name.EndsWith("_collider") && !one.Name.StartsWith(BoneLook));

    /// <summary>
    /// If body or head is missing, the comparison with null is false for either argument. A false
    /// answer therefore does not mean that the opposite state holds.
    /// </summary>
    bool SkinIs(bool forcedOff) => Costume.Body.Live()?.ForcedOff == forcedOff && Costume.Head.Live()?.ForcedOff == forcedOff;

    /// <summary>
    /// Puts on a costume. Its meshes are built even in headless mode, and within this frame whatever the machine's speed.
    /// </summary>
    Wait Wear(CostumeSaveEntry entry)
    {
        Costume.GrowsMeshes = true;
        var items = CostumePool.I!.CostumeDatabase!;
        // Blocks until the meshes are built, so that SetCostume finds them ready.
        Task.WaitAll(entry.CostumeSaveItemList.Select(item => items.GetCostumeObjectWithID(item.ItemId)!.Grow()));
        return Wait.For(Costume.SetCostume(entry));
    }

    void ReplacesTheSkin()
    {
        var hidden = SkinIs(forcedOff: true);
        // Body and head are left out, because the count is to show that clothes stay visible while
        // the skin is hidden.
        var clothes = Clothes().Count(one => one != Costume.Body && one != Costume.Head);
        Resultado("poner la skin", Pieces == Bones && hidden && clothes > 0,
            $"piezas de hueso={Pieces}/{Bones}, cuerpo y cabeza ocultos={hidden}, piezas de ropa visibles={clothes} (vestido)");
    }

    /// <summary>
    /// Checks that the bones of arms and legs are long enough: the far end of each must lie within
    /// 8 cm of the joint where the next body part begins.
    /// </summary>
    void ReachesTheJoints()
    {
        (string Piece, BodyPart Holder, BodyPart? Next)[] limbs =
        [
            ("Humero_Izq", Rig.LeftArm, Rig.LeftForarm), ("Antebrazo_Izq", Rig.LeftForarm, Rig.LeftHand),
            ("Humero_Der", Rig.RightArm, Rig.RightForarm), ("Antebrazo_Der", Rig.RightForarm, Rig.RightHand),
            ("Voriz_Izq", Rig.LeftThigh, Rig.LeftLeg), ("Tibia_Izq", Rig.LeftLeg, Rig.LeftFoot),
            ("Voriz_Der", Rig.RightThigh, Rig.RightLeg), ("Tibia_Der", Rig.RightLeg, Rig.RightFoot),
        ];
        // A bone that cannot be measured gives null, and null < 0.08 is false, so it fails the
        // check and is listed as "falta".
        var gaps = Array.ConvertAll(limbs, static limb => (limb.Piece, Gap: Gap(limb.Piece, limb.Holder, limb.Next)));
        Resultado("ajuste a las articulaciones", Array.TrueForAll(gaps, static limb => limb.Gap < 0.08f),
            "distancia del extremo del hueso a la articulacion siguiente: "
            + string.Concat(gaps.Select(static limb => $"{limb.Piece}={(limb.Gap is { } gap ? $"{gap * 100:F0}cm" : "falta")} ")));

        static float? Gap(string piece, BodyPart holder, BodyPart? next)
        {
            if (next is not { Found: true } || BoneOn(holder, piece).Live() is not { } bone) return null;
            if (bone.GetInChildren<MeshRenderer>() is not { } look || look.Mesh == null) return null;
            // The bone's origin is its near end and the mesh's centre lies halfway, so the far end
            // is the origin mirrored at the centre: origin 0 and centre 0.15 m give 0.30 m.
            var farEnd = 2 * look.Transform.PointToWorld(look.Mesh.Bounds.Centre) - bone.Position;
            // The expected end follows the size set for the piece. With the next joint 0.30 m
            // away, a size of 1 expects 0.30 m and a size of 0.9 expects 0.27 m.
            return Vector3.Distance(farEnd, bone.Position + (Inicio(next) - bone.Position) * KZEsqueletoAjustes.De(piece).tamano);
        }
    }

    IEnumerator<Wait> PosesInOutfits()
    {
        var all = CostumePool.I!.CostumeDatabase!.GetAllCostumeObjects();
        foreach (var (outfit, garments) in Outfits)
        {
            // A word without a match is dropped silently; the log line below names the pieces that
            // were really worn.
            var worn = garments.Select(word => all.Find(item => item.Name.Contains(word, StringComparison.OrdinalIgnoreCase)))
                .OfType<CostumeObject>().ToList();
            yield return Wear(new() { CostumeSaveItemList = worn.ConvertAll(static item => new CostumeSaveEntry.CostumeSaveItem(item)) });
            yield return 1.2f;
            // The pictures wait for the end of the frame, so that they show the new outfit.
            yield return Wait.EndOfFrame;
            Log.Info($"{Prefix}conjunto {outfit}: prendas [{string.Concat(worn.Select(static item => item.Name + "; "))}] huesos={Pieces}");
            Capturas(_jugador, outfit);
        }

        // The player still wears the last outfit of the loop here.
        Capturas(_jugador, "esqueleto_1_vestido");
        var clothes = Clothes();
        // Only renderers that were visible are switched off, and the same list is switched on
        // again, so those hidden before stay hidden. There is no yield in between, so other code
        // does not get a frame with the clothes off.
        clothes.ForEach(static one => one.Enabled = false);
        Capturas(_jugador, "esqueleto_2_sin_ropa");
        clothes.ForEach(static one => one.Enabled = true);
    }

    /// <summary>
    /// Walks forward with four punches, left and right in turn, then counts the bones still below
    /// the player. It is their presence that is judged, not their distance from the body.
    /// </summary>
    IEnumerator<Wait> FollowsTheBody()
    {
        _entrada.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 1);
        for (var i = 0; i < 4; i++)
        {
            yield return Wait.For(Toque(i % 2 == 0 ? INPUT_GRAB_LEFT : INPUT_GRAB_RIGHT, 0.1f));
            yield return 0.3f;
        }
        yield return Wait.EndOfFrame;
        Capturas(_jugador, "esqueleto_3_moviendose");
        _entrada.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0);
        var attached = BonesOf(_jugador).Count;
        Resultado("sigue al cuerpo en movimiento", attached == Bones, $"piezas de hueso todavia pegadas a sus partes={attached}/{Bones}");
    }

    /// <summary>
    /// Visibility is switched on the costume, and two frames are given for the bones to follow.
    /// They must vanish completely and then all come back.
    /// </summary>
    IEnumerator<Wait> HidesWithTheBruiser()
    {
        Costume.ShouldDraw = false;
        yield return TwoFrames();
        var seen = Drawn();
        Costume.ShouldDraw = true;
        yield return TwoFrames();
        Resultado("ocultar con la bruta", seen == 0 && Drawn() == Bones,
            $"huesos visibles con la bruta oculta={seen}, al mostrarla={Drawn()}");

        int Drawn() => _jugador.GetAllInChildren<Renderer>().Count(static one => one.Enabled && one.Name.StartsWith(BoneLook));
    }

    /// <summary>
    /// Changes three pieces in the live settings at once, one property each: the ribs' size, the
    /// skull's offset and the pelvis's visibility. Each effect is then read from the bones
    /// themselves.
    /// </summary>
    IEnumerator<Wait> FollowsItsSettings()
    {
        const string check = "ajuste en tiempo real";
        if (KZEsqueletoAjustes.Actual.Live() is not { } settings)
        {
            Resultado(check, false, "no existe Resources/KZMateriales/KZEsqueletoAjustes.asset");
            yield break;
        }
        // Must come before Record, whose result is used without a test for null.
        settings.Completar();
        var (ribs, skull, pelvis) = (Record("Pecho"), Record("Craneo"), Record("Pelvis"));
        // The old values are kept here and written back in the finally block, which also runs if
        // the iterator is disposed halfway. Otherwise the shared settings would keep the test's
        // values.
        var noted = (settings.probarEnElJuego, ribs.tamano, skull.desplazamientoCm, pelvis.ocultar);
        var (scaleBefore, skullBefore) = (RibsScale(), SkullInHead());
        float ratio, rise;
        bool hidden;
        try
        {
            settings.probarEnElJuego = true;
            pelvis.ocultar = true;
            ribs.tamano *= 1.25f;
            skull.desplazamientoCm.Y += 5;
            settings.NotificarCambio();
            yield return TwoFrames();
            yield return Wait.EndOfFrame;
            // A missing bone gives 0 here and for the rise, which fails the check instead of
            // throwing.
            ratio = scaleBefore > 0 ? RibsScale() / scaleBefore : 0;
            // The shift is measured in the head's space, turned into world space, and only its
            // part along the chest's up direction counts. The 5 cm asked for should thus give
            // 0.05.
            rise = SkullInHead() - skullBefore is { } shift ? Vector3.Dot(Rig.Head.PartTransform.VectorToWorld(shift), Chest.Up) : 0;
            hidden = PelvisForcedOff() == true;
            Capturas(_jugador, "esqueleto_E_ajuste_en_vivo");
        }
        finally
        {
            (settings.probarEnElJuego, ribs.tamano, skull.desplazamientoCm, pelvis.ocultar) = noted;
            // Restoring the values is not enough: the bones are fitted to them only after this
            // call.
            settings.NotificarCambio();
        }
        yield return TwoFrames();
        // A missing pelvis gives null, which equals neither true nor false, so neither hidden nor
        // back can pass without the bone.
        var back = PelvisForcedOff() == false;
        // Accepts a ratio between 1.20 and 1.30 and a rise between 3.5 and 6.5 cm, as the player
        // keeps moving slightly.
        Resultado(check, MathF.Abs(ratio - 1.25f) < 0.05f && MathF.Abs(rise - 0.05f) < 0.015f && hidden && back,
            $"pecho x{ratio:F2} (pedido x1,25), craneo subio {rise * 100:F1} cm (pedido 5), "
            + $"pelvis oculta={hidden}, al restablecer vuelve={back}");

        KZEsqueletoAjustes.Pieza Record(string piece) => settings.piezas.Find(record => record.pieza == piece)!;

        // The bones are looked up each time, because fitting creates new ones.
        float RibsScale() => BoneOn(Chest, "Pecho").Live()?.WorldScale.X ?? 0;
        // Local to the head, so that movement of the player between the two readings is not taken
        // for a shift.
        Vector3? SkullInHead() => BoneOn(Rig.Head, "Craneo").Live()?.LocalPosition;
        bool? PelvisForcedOff() => BoneOn(Rig.Hips, "Pelvis").Live()?.GetInChildren<Renderer>().Live()?.ForcedOff;
    }
}
