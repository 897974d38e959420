/*
 * Draws a chain as two skinned meshes, yarn and loose fibres, that share one array of bones. Add
 * makes the bones first, because both meshes bind to them, then the meshes, and subscribes to the
 * chain's hits and snaps, which shed fluff at a bone. Each late frame finds the world ends of all
 * links, then lays every link's bones on a cubic curve that meets its neighbours'. Lost health
 * thins the yarn and enlarges the fibres.
 */
using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Draws a <see cref="Chain"/> as one smooth curve. Worn links grow thin and frayed; hits twang and shed fluff.</summary>
sealed class ChainLook : Component
{
    /// <summary>The bones of a link: one at each end of each span, and one for its loose fibres.</summary>
    const int Spans = 4, Bones = Spans + 2, Fibres = 14;

    const float Thinnest = 0.3f;

    Chain chain = null!;
    Strand strand = null!;
    /// <summary>
    /// Flat, six to a link: link 2 owns 12 to 16 along its yarn and 17 for its fibres. Vertex
    /// weights hold these indices, so the order must not change.
    /// </summary>
    Transform[] bones = [];
    (Vector3 Top, Vector3 Bottom)[] ends = [];
    ParticleSystem fluff = null!;
    SkinnedRenderer fibres = null!;

    public static void Add(Chain chain, Strand strand)
    {
        var count = chain.Links.Count;
        var look = chain.GameObject.Add<ChainLook>(made =>
        {
            made.chain = chain;
            made.strand = strand;
            made.ends = new (Vector3, Vector3)[count];
        });
        look.bones = [.. Enumerable.Range(0, count * Bones).Select(_ => new GameObject("Bone", chain.Transform).Transform)];
        look.fluff = Fraying.Fluff(chain.Transform, strand.Stuff.Dye, strand.Radius);
        // Top and Bottom are in the link's own space, hence the scale. The first link's length
        // serves for all, so the chain needs at least one link, and links of equal length.
        var length = Vector3.Distance(chain.Links[0].Top, chain.Links[0].Bottom) * chain.Links[0].Body.Transform.WorldScale.Y;
        look.Show("Yarn", link => [look.YarnOf(link, length)]);
        look.fibres = look.Show("Fibres", link => look.FibresOf(link, length));
        look.fibres.CastsShadows = false;
        // The pitch rises with wear, from 0.9 at full health to 1.4 at none.
        chain.Hit += link => look.Shed(link * Bones + Bones - 1, "twang", 7, 1.4f - 0.5f * chain.HealthOf(link));
        // Tie n is the one above link n. The last tie has no link below it: with 3 links, tie 3
        // would give bone 18, which the limit turns into 16, the bottom of the last link.
        chain.Snapped += tie => look.Shed(Math.Min(tie * Bones, count * Bones - 2), strand.SnapsSilently ? null : "snap", 20, 1);
    }

    protected override void OnLateFrame()
    {
        // All ends must be known before any link bends, since Meeting also reads the neighbours'.
        for (var i = 0; i < ends.Length; i++)
        {
            var link = chain.Links[i];
            var pose = chain.Links[i].Body.Transform.DrawnMatrix;
            ends[i] = (Vector3.Transform(link.Top, pose), Vector3.Transform(link.Bottom, pose));
        }

        var worn = false;
        for (var i = 0; i < ends.Length; i++)
        {
            Bend(i);
            worn |= chain.HealthOf(i) < 1;
        }
        // The loose fibres of whole links are hidden inside the yarn, so they need not be drawn.
        if (fibres.Enabled != worn) fibres.Enabled = worn;
    }

    SkinnedRenderer Show(string name, Func<int, IEnumerable<MeshPart>> partsOf) =>
        new GameObject(name, chain.Transform).Add<SkinnedRenderer>(skin =>
        {
            skin.Mesh = MeshKit.Merge(name, [.. Enumerable.Range(0, chain.Links.Count).SelectMany(partsOf)]);
            skin.Bones = bones;
            skin.SharedMaterial = strand.Stuff.Material;
            skin.ShadesGround = false;
        });

    /// <summary>Lays a link's bones on a curve that continues its neighbours' without a kink.</summary>
    void Bend(int link)
    {
        var (from, to) = ends[link];
        var leaves = to - from;
        var arrives = to - from;
        // Both links at a tie get the same point and direction from Meeting. At a parted tie, or
        // an outer end of the chain, a link keeps its own end; if that holds at both ends, square
        // and cube are zero and the link is straight.
        if (link > 0 && !chain.HasParted(link)) (from, leaves) = Meeting(link);
        if (link < ends.Length - 1 && !chain.HasParted(link + 1)) (to, arrives) = Meeting(link + 1);
        var square = 3 * (to - from) - 2 * leaves - arrives;
        var cube = 2 * (from - to) + leaves + arrives;
        var wear = 1 - chain.HealthOf(link);
        for (var bone = 0; bone < Bones; bone++)
        {
            var t = bone <= Spans ? bone / (float)Spans : strand.WeakAt;
            var along = leaves + t * (2 * square + 3 * t * cube);
            var place = bones[link * Bones + bone];
            place.SetPose(from + t * (leaves + t * (square + t * cube)), Maths.FromTo(-Vector3.UnitY, along));
            // End bones keep their full girth so that neighbours match at the tie. With WeakAt
            // 0.25 and no health left, the bones between get 0.3, 0.475 and 0.65.
            var girth = bone is 0 or Spans ? 1 : Maths.Lerp(1, Thinnest, wear * (1 - MathF.Abs(t - strand.WeakAt)));
            // Fibres grow with the wear, so that those of a slightly worn link stay inside.
            place.LocalScale = bone <= Spans ? new Vector3(girth, 1, girth) : new Vector3(Math.Max(wear, 0.01f));
        }
    }

    (Vector3 Place, Vector3 Along) Meeting(int tie) =>
        ((ends[tie - 1].Bottom + ends[tie].Top) / 2, (ends[tie].Bottom - ends[tie - 1].Top) / 2);

    MeshPart YarnOf(int link, float length)
    {
        var first = link * Bones;
        var span = length / Spans;
        var rings = Enumerable.Range(0, Spans + 1).Select(ring => -Vector3.UnitY * ring * span).ToArray();
        return Skinned(strand.Stuff.Dress(MeshKit.Tube(rings, strand.Radius, 10)), span,
            at => first + Math.Clamp((int)MathF.Round(-at.Y / span), 0, Spans));
    }

    IEnumerable<MeshPart> FibresOf(int link, float length)
    {
        var dice = new Dice(link);
        for (var i = 0; i < Fibres; i++)
        {
            var outwards = Seats.PointAt(i * 137.5f, dice.Range(0.2f, 0.36f));
            var up = Vector3.UnitY * (i % 2 * 2 - 1) * dice.Range(0.1f, 0.3f);
            var fibre = MeshKit.Tube([up, up * 0.5f + outwards * 0.35f, up * 0.4f + outwards * 0.75f, up * 0.8f + outwards], 0.022f, 4);
            yield return Skinned(strand.Stuff.Dyed(strand.Fibres).Dress(fibre), length / Spans, _ => link * Bones + Bones - 1);
        }
    }

    MeshPart Skinned(Mesh mesh, float span, Func<Vector3, int> boneOf)
    {
        mesh.Weights = Array.ConvertAll(mesh.Positions, at => new BoneWeight(boneOf(at), 1));
        // Undoes the modelled position: yarn bone n sits n spans down, so its vertices move up by
        // as much, while fibres are modelled round their bone's origin. The list covers all links
        // because the weights index the whole array.
        mesh.BindPoses = [.. bones.Select((_, bone) => Matrix4x4.CreateTranslation(0, bone % Bones <= Spans ? bone % Bones * span : 0, 0))];
        return new MeshPart(mesh);
    }

    void Shed(int bone, string? sound, int tufts, float pitch)
    {
        fluff.Emit(bones[bone].Position, tufts);
        if (sound is not null) StageSound.PlayEffect(StageSound.AnyOf([.. SoundContent.Clips(sound)]), bones[bone].Position, 0.3f, pitch);
    }
}
