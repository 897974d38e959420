/*
 * Plays a snore and lets letters rise from sleeping enemies once per Breath. Breathe, the host's
 * script, fires the cue while the director counts sleepers. The cue's action resets since and
 * lists the living AI actors anew, and Rise reads both in each frame to place the letters. The
 * list therefore changes only with a snore.
 */
using KZ.Stages.Summit;
using Voriz;

namespace KZ.Content;

/// <summary>Shows that enemies ride up asleep: they snore, and little letters rise from their heads.</summary>
static class Snoring
{
    const float Breath = 1.5f;

    public static void Build(Stage stage, TelefericosManager director)
    {
        var letters = new List<Transform>();
        var sleepers = new List<Actor>();
        // Starting at a full breath gives ages of 1 and 1.4, so no letter shows before the first
        // snore.
        var since = Breath;
        var snore = stage.Cue(() =>
        {
            since = 0;
            sleepers = Actor.CachedActors.FindAll(static actor => actor.IsAI && actor.actorState != Actor.ActorState.Dead);
            if (sleepers.Count > 0) MachineSounds.Play("snore", sleepers[0].bodyHandeler.Head.Position, 0.9f);
        });
        stage.HostScript(Breathe);
        stage.VisualOnly(() =>
        {
            var dreams = stage.Group("Dreams").Animated((_, _) => Rise());
            for (var i = 0; i < 16; i++) letters.Add(dreams.Show("Z", default, Letter).Shadowless().Scaled(0.001f).Transform);
        });

        IEnumerator<Wait> Breathe()
        {
            for (; ; )
            {
                yield return Breath;
                if (director.EnemigosDormidos > 0) snore.Fire();
            }
        }

        void Rise()
        {
            since += Clock.Delta;
            for (var i = 0; i < letters.Count; i++)
            {
                // Letters come in pairs, two to a sleeper, so 16 serve eight. The even one lives
                // for the first 1.07 s of a breath and the odd one from 0.43 s to 1.5 s.
                var age = since / Breath * 1.4f - i % 2 * 0.4f;
                var sleeper = age is > 0 and < 1 && i / 2 < sleepers.Count ? sleepers[i / 2] : null;
                letters[i].GameObject.SetActive(sleeper != null);
                if (sleeper == null) continue;
                letters[i].Position = sleeper.bodyHandeler.Head.PartTransform.DrawnPosition + new Vector3(0.2f + age / 2, 0.5f + age, 0);
                letters[i].LocalScale = new Vector3(0.01f + MathF.Sin(age * MathF.PI));
            }
        }
    }

    static StuffSet Letter()
    {
        var letter = new StuffSet();
        var ink = Stuff.Plastic.Dyed(Dyes.Navy);
        // The order draws the letter: successive corners are joined into top bar, slant and bottom
        // bar.
        Vector3[] corners = [new(-0.15f, 0.18f, 0), new(0.15f, 0.18f, 0), new(-0.15f, -0.18f, 0), new(0.15f, -0.18f, 0)];
        for (var i = 1; i < corners.Length; i++) letter.Rod(ink, 0.05f, corners[i - 1], corners[i]);
        return letter;
    }
}
