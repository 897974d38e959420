namespace KZ.Content;

/// <summary>Animates the word mark: now and then its letters hop one after another, and its eyes blink and follow the selection.</summary>
sealed class LivelyTitle : Component
{
    const float HopEvery = 6.5f, HopTime = 0.45f, BlinkEvery = 3.7f, BlinkTime = 0.2f, WidestLook = 25;

    WordMark mark = null!;
    (Vector3 Position, Quaternion Rotation, Vector3 Scale)[] rest = [];
    Transform[] beads = [];
    Vector2 look;
    float time;

    public static void Give(WordMark mark) => mark.Root.GameObject.Add<LivelyTitle>(title =>
    {
        title.mark = mark;
        title.rest = Array.ConvertAll(mark.Letters, static letter => (letter.LocalPosition, letter.LocalRotation, letter.LocalScale));
        title.beads = Array.ConvertAll(mark.Eyes, static eye => eye.Find("Bead")!);
    });

    protected override void OnFrame()
    {
        time += Clock.Delta;
        for (var i = 0; i < rest.Length; i++)
        {
            var hop = Pulse(time - i * 0.08f, HopEvery, HopTime);
            mark.Letters[i].LocalPosition = rest[i].Position + new Vector3(0, hop * 0.2f, 0);
            mark.Letters[i].LocalRotation = rest[i].Rotation * Maths.FromEuler(0, 0, MathF.Sin(time * 1.7f + i * 2.1f) * 1.3f);
            mark.Letters[i].LocalScale = rest[i].Scale * new Vector3(1 - hop * 0.05f, 1 + hop * 0.07f, 1);
        }
        look = Vector2.Lerp(look, TowardsSelection(), 1 - MathF.Exp(-14 * Clock.Delta));
        for (var i = 0; i < beads.Length; i++)
        {
            mark.Eyes[i].LocalScale = new Vector3(1, 1 - Pulse(time, BlinkEvery, BlinkTime) * 0.92f, 1);
            beads[i].LocalEulerAngles = new Vector3(look.Y * WidestLook, -look.X * WidestLook, 0);
        }
    }

    /// <summary>A pulse that goes from 0 to 1 and back at the end of each period.</summary>
    static float Pulse(float time, float period, float length) =>
        MathF.Sin(Math.Max(time % period - period + length, 0) / length * MathF.PI);

    Vector2 TowardsSelection()
    {
        if (EventSystem.Current.Live()?.Selected.Live() is not { } selected || Camera.Main.Live() is not { } camera) return Vector2.Zero;
        var way = camera.WorldToView(selected.Transform.Position) - camera.WorldToView(mark.Eyes[0].Position);
        // The buttons lie close above each other, so the eyes exaggerate the height.
        return Vector2.Normalize(new Vector2(way.X, way.Y * 2.5f + 1e-6f));
    }
}
