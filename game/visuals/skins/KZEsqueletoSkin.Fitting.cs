/*
 * Turns the measured parts of a rig into placed bones. Poner calls Largo for limbs, neck and
 * spine, Encajar for skull and ribs, and PonerPelvis for the pelvis. Each gets its object from
 * Pieza, works out scale and rotation in the root's space, and ends in Colocar, which applies the
 * adjustments and attaches the bone to the live part. Neck and spine are stretched between the
 * bounds returned for skull, ribs and pelvis, so those three must be fitted first. Cargar must
 * have filled the moulds before.
 */
namespace KZ.Visual;

// Scales and places single bones. All positions are in the root's space. Each method returns the bounds of the bone that it has made.
partial class KZEsqueletoSkin
{
    /// <summary>The least divisor, against division by zero.</summary>
    const float LeastDivisor = 0.01f;

    /// <summary>The joint at which a part is attached to the one before it.</summary>
    static Vector3 Inicio(ParteRef? p) => p is null ? default : Vector3.Transform(p.hayAncla ? p.ancla : default, p.m);

    /// <summary>The far end of the last part of a limb.</summary>
    static Vector3 Extremo(ParteRef? p, Vector3 anterior)
    {
        var zone = Limites([p]);
        var start = Inicio(p);
        var way = start - anterior;
        // When the two joints nearly coincide, within a millimetre, they give no direction, so the
        // way to the centre of the part's bounds is used.
        if (way.LengthSquared() < 1e-6f) way = zone.Centre - start;
        return way.Length() <= 1e-5f ? start : start + Vector3.Normalize(way) * Math.Max(Largest(zone.Size), 0.05f);
    }

    static Bounds Limites(ParteRef?[] parts)
    {
        Bounds? all = null;
        foreach (var part in parts)
        {
            if (part is null) continue;
            // A part without a mesh still counts, as a small box at its origin.
            var box = part.hayMalla ? Transformar(part.malla, part.m) : new Bounds(part.m.Translation, new Vector3(0.1f));
            all = all?.With(box) ?? box;
        }
        return all ?? default;
    }

    static Bounds Transformar(Bounds b, Matrix4x4 m) => b.Transformed(m);

    /// <summary>Creates a bone that is not attached yet; null when its part or its mesh is missing.</summary>
    static (GameObject Piece, Molde Mould)? Pieza(List<GameObject> list, string name, ParteRef? part)
    {
        if (part is null || part.real == null || !_moldes.TryGetValue(name, out var mould)) return null;
        var piece = new GameObject("KZ Hueso " + name) { Layer = part.real.GameObject.Layer };
        // The model's own rotation and scale go on a child, which leaves the outer transform free
        // for Colocar.
        var look = new GameObject("Malla", piece.Transform) { Layer = piece.Layer }.Add<MeshRenderer>();
        (look.Transform.LocalRotation, look.Transform.LocalScale) = (mould.giro, mould.escala);
        look.Mesh = mould.malla;
        look.ShadesGround = true;
        // The second submesh gets the eye material. Cargar creates both materials or neither.
        if (_material != null) look.SharedMaterials = mould.malla.SubMeshes.Length < 2 ? [_material] : [_material, _ojos!];
        list.Add(piece);
        return (piece, mould);
    }

    static Bounds Colocar(
        GameObject piece, ParteRef part, string name, Molde mould, Vector3 pos, Quaternion rot, Vector3 escala, Quaternion baseRot)
    {
        var adjust = KZEsqueletoAjustes.De(name);
        // Centimetres become metres: the ribs' -6 moves them 0.06 down the chest's axis.
        pos += Vector3.Transform(adjust.desplazamientoCm / 100 * new Vector3(name.EndsWith("_Izq") ? -1 : 1, 1, 1), baseRot);
        if (adjust.giro != Vector3.Zero) rot *= Maths.FromEuler(adjust.giro);

        // The place is converted with the part's rest pose but parented to the live part, so the
        // bone fits whatever pose the bruiser is in now.
        Matrix4x4.Invert(part.m, out var toPart);
        Matrix4x4.Decompose(part.m, out var partScale, out var partTurn, out _);
        piece.Transform.SetParent(part.real, keepWorld: false);
        piece.Transform.LocalPosition = Vector3.Transform(pos, toPart);
        piece.Transform.LocalRotation = Quaternion.Inverse(partTurn) * rot;
        piece.Transform.LocalScale = escala / Vector3.Max(partScale, new Vector3(0.0001f));
        // A hidden bone is still made and measured, because others may be placed by its bounds.
        if (adjust.ocultar)
            foreach (var renderer in piece.GetAllInChildren<Renderer>(inactive: true)) renderer.ForcedOff = true;
        return Transformar(mould.limites, Maths.Pose(pos, rot, escala));
    }

    /// <summary>
    /// Fits a long bone between two points: it stretches along its axis, and thickens half as much. A hand keeps its proportions.
    /// </summary>
    static Bounds Largo(List<GameObject> list, string name, ParteRef? part, Vector3 a, Vector3 b, Quaternion baseRot)
    {
        var length = Vector3.Distance(a, b);
        // The length is tested first, since Pieza already adds an object to the list.
        if (length < LeastDivisor || Pieza(list, name, part) is not var (piece, mould)) return default;
        var adjust = KZEsqueletoAjustes.De(name);
        var rot = Maths.FromTo(Vector3.Transform(mould.eje, baseRot), (b - a) / length) * baseRot;
        if (name.StartsWith("Mano"))
        {
            var size = length * adjust.tamano / Math.Max(Largest(mould.limites.Size), LeastDivisor);
            // Puts the mesh's origin where its centre falls on the centre of the hand part.
            var wrist = Limites([part]).Centre - Vector3.Transform(size * mould.limites.Centre, rot);
            return Colocar(piece, part!, name, mould, wrist, rot, new Vector3(size), baseRot);
        }
        var stretch = length / Math.Max(mould.largo, LeastDivisor);
        // A stretch of 1.4 gives a thickness of 1.2, and one of 3 is held at 1.6. The adjustment
        // comes after the clamp and may exceed it.
        var thick = Math.Clamp((stretch - 1) * 0.5f + 1, 0.7f, 1.6f) * adjust.grosor;
        // Along the bone's axis the thickness cancels out and the stretch remains: with axis Y,
        // 1.2 and 1.4 give (1.2, 1.4, 1.2).
        var scale = new Vector3(thick) + (stretch * adjust.tamano - thick) * Vector3.Min(Vector3.Abs(mould.eje), Vector3.One);
        return Colocar(piece, part!, name, mould, a, rot, scale, baseRot);
    }

    /// <summary>Fits a bone, as large as possible, into the bounds of some parts.</summary>
    static Bounds Encajar(List<GameObject> list, string name, ParteRef? part, ParteRef?[] zoneParts, Quaternion baseRot, Alineado alineado)
    {
        if (Pieza(list, name, part) is not var (piece, mould)) return default;
        var zone = Limites(zoneParts);
        var size = UprightSize(mould, baseRot);
        var room = zone.Size / Vector3.Max(size, new Vector3(LeastDivisor));
        // The tightest axis decides: room of 2, 2.5 and 1.5 gives 1.5, which the ribs' 1.06 raises
        // to 1.59.
        var scale = KZEsqueletoAjustes.De(name).tamano * Math.Min(room.X, Math.Min(room.Y, room.Z));
        var centre = alineado == Alineado.Arriba ? zone.Centre with { Y = zone.Max.Y - size.Y * scale / 2 } : zone.Centre;
        return CentreOn(centre, piece, part!, name, mould, scale, baseRot);
    }

    /// <summary>Fits the pelvis, as wide as the hip joints are apart.</summary>
    static Bounds PonerPelvis(List<GameObject> list, ParteRef? hips, ParteRef? leftThigh, ParteRef? rightThigh, Quaternion baseRot)
    {
        const string name = "Pelvis";
        if (Pieza(list, name, hips) is not var (piece, mould)) return default;
        var left = Inicio(leftThigh);
        var right = Inicio(rightThigh);
        var size = UprightSize(mould, baseRot);
        // Hip joints 0.3 apart and a mesh 0.25 wide give a scale of 1.2.
        var scale = Vector3.Distance(left, right) * KZEsqueletoAjustes.De(name).tamano / Math.Max(size.X, LeastDivisor);
        var centre = (left + right) / 2 + Vector3.Transform(Vector3.UnitY, baseRot) * (0.2f * scale * size.Y);
        return CentreOn(centre, piece, hips!, name, mould, scale, baseRot);
    }

    /// <summary>
    /// Subtracts the scaled and turned offset of the mesh's centre, because Colocar places its
    /// origin.
    /// </summary>
    static Bounds CentreOn(Vector3 centre, GameObject piece, ParteRef part, string name, Molde mould, float scale, Quaternion baseRot) =>
        Colocar(piece, part, name, mould, centre - Vector3.Transform(scale * mould.limites.Centre, baseRot), baseRot, new(scale), baseRot);

    static Vector3 UprightSize(Molde mould, Quaternion baseRot) => Transformar(mould.limites, Matrix4x4.CreateFromQuaternion(baseRot)).Size;

    static float Largest(Vector3 size) => Math.Max(size.X, Math.Max(size.Y, size.Z));
}
