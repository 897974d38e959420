using KZ.UI;
using KZ.UI.CoinScreen;
using static System.MathF;

namespace KZ.Content.Interface;

/// <summary>Animates a crew's row: it floats into its place, its face bobs, and with a new star it lights up and hops for joy.</summary>
sealed class CoinRow : Component
{
    public const float StarWidth = 100;

    const float FaceSize = 108, RiseTime = 0.5f, RiseGap = 0.05f;

    public CoinScreenScorerEntry Entry = null!;
    public RectArea Body = null!, Bar = null!;
    public Image Plate = null!, Ring = null!;

    CoinParty? party;
    float? cheeredAt;
    float laidOutFor;

    /// <summary>Celebrates a star that is full now, at its place in the world.</summary>
    public void Cheer(Vector3 star)
    {
        cheeredAt = party!.Time;
        ShowCheer(true);
        party.Confetti.Burst(star, Entry.CrewColour, keepsComing: Entry.Score >= Entry.Places);
    }

    protected override void OnEnabled()
    {
        party = GetInParents<CoinParty>();
        cheeredAt = null;
        ShowCheer(false);
        // The row is invisible until its first layout.
        Body.LocalScale = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        if (party == null || Entry.Face == null) return;
        if (laidOutFor != Entry.Face.BaseScale) LayOut(laidOutFor = Entry.Face.BaseScale);

        var time = party.Time;
        var place = Transform.Index;
        var left = 1 - Math.Clamp((time - place * RiseGap) / RiseTime, 0, 1);
        var joy = time - cheeredAt ?? 0;
        Body.AnchoredPosition = new Vector2(0, -1400 * left * left * (2.1f * left - 1.1f));
        Body.LocalScale = new Vector3(left == 1 ? 0 : 1 + 0.07f * Sin(joy * 14) * Exp(-joy * 4));

        var face = Entry.BruiserFieldParentRef;
        var hop = Abs(Sin(joy * 6.5f));
        var bob = cheeredAt is null ? 2.5f * Sin(time * 2.3f + place * 1.9f) : 13 * hop;
        face.AnchoredPosition = new Vector2(FaceSize / 2, 5 * laidOutFor + bob) * laidOutFor;
        face.LocalRotation = Maths.FromEuler(0, 0, cheeredAt is null ? 4 * Sin(time * 1.5f + place * 2.6f) : 11 * Sin(joy * 6.5f));
        face.LocalScale = cheeredAt is null ? Vector3.One : new Vector3(1.17f - 0.1f * hop, 1.02f + 0.12f * hop, 1);
    }

    // The scale of the face depends on the number of rows; the stars keep theirs.
    void LayOut(float faceScale)
    {
        var face = FaceSize * faceScale;
        var stars = Entry.Places * StarWidth;
        var middleLeft = new Vector2(0, 0.5f);
        var height = 96 + 26 * (faceScale - 1);
        MenuKit.Sized(Area!, face + stars + 34, face);
        Bar.Pin(middleLeft, middleLeft, new Vector2(face * 0.3f, 0), new Vector2(face * 0.7f + stars + 34, height));
        Entry.ScoreFieldParentRef.Pin(middleLeft, middleLeft, new Vector2(face + 8, 3), new Vector2(stars, StarWidth));
        Entry.BruiserFieldParentRef.Pin(middleLeft, new Vector2(0.5f), Vector2.Zero, new Vector2(face));
    }

    void ShowCheer(bool on)
    {
        Ring.Enabled = on;
        Plate.Colour = on ? HouseStyle.Button : HouseStyle.Panel;
        if (Entry.Face.Live()?.Transform.GetChild(0) is not { } skin) return;
        skin.Find("calm")!.GameObject.SetActive(!on);
        skin.Find("cheering")!.GameObject.SetActive(on);
    }
}
