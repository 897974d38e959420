using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Parts that the cranes of yellow plastic share.</summary>
static class CraneParts
{
    public static Stuff Yellow => Stuff.Plastic.Dyed(new(0.88f, 0.7f, 0.24f));

    public static GeneralAudioData Ratchet => Loop("crane-ratchet");

    public static GeneralAudioData Whirr => Loop("crane-whirr");

    /// <summary>Builds a lattice along the z of a piece, inside a plain box for collisions and for the fader.</summary>
    public static Piece Girder(this Piece piece, Interval along, float width)
    {
        var half = width / 2;
        piece.Block("Girder", half, half, along, Yellow).Unseen();
        piece.VisualOnly(() =>
        {
            var bays = Math.Max((int)(along.Length / width / 1.1f), 1);
            Vector2[] corners = [new(-half, -half), new(half, -half), new(half, half), new(-half, half)];
            for (var side = 0; side < corners.Length; side++)
            {
                var (one, other) = (corners[side], corners[(side + 1) % corners.Length]);
                piece.Rod("Chord", new(one, along.From), new(one, along.To), 0.05f + width * 0.05f, Yellow);
                for (var bay = 0; bay < bays; bay++)
                    piece.Rod("Brace", new(bay % 2 == 0 ? one : other, At(bay)), new(bay % 2 == 0 ? other : one, At(bay + 1)),
                        0.03f + width * 0.03f, Yellow);
            }

            float At(int bay) => float.Lerp(along.From, along.To, (float)bay / bays);
        });
        return piece;
    }

    /// <summary>Makes a crane's part kinematic. Hands can't hold it, and it fades while it hides a bruiser.</summary>
    public static Piece Machinery(this Piece piece, bool synced = false) => piece.Kinematic(synced: synced).Ungrabbable().Fades();

    /// <summary>Adds the wheel over which the string runs.</summary>
    public static Piece Pulley(this Piece piece, Vector3 at = default)
    {
        piece.Cylinder("Pulley", at - Vector3.UnitY * 0.2f, 0.45f, 0.4f, Stuff.Plastic.Dyed(Dyes.Coral)).Turned(0, 0, 90);
        return piece;
    }

    /// <summary>Adds a lamp on the hook, where the riders see it. It blinks while their box is about to go.</summary>
    public static void Lamp(this Piece hook, Func<bool> warns) => hook.VisualOnly(() =>
    {
        hook.Ball("Lamp", new(0, 0.85f, 0), 0.16f, Stuff.Plastic.Dyed(Dyes.Brick));
        hook.Ball("Glow", new(0, 0.85f, 0), 0.28f, Stuff.Plastic.Dyed(new(1, 0.45f, 0.2f)).Glowing(1.2f)).Shadowless()
            .Animated((glow, time) => glow.LocalScale = new Vector3(warns() && time * 4 % 1 < 0.6f ? 1 : 0.1f));
    });

    static GeneralAudioData Loop(string clip) =>
        SharedAssets.GetOrAdd($"Cranes/{clip}", () => new GeneralAudioData { clips = [SoundContent.Clip(clip)!] });
}
