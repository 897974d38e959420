/*
 * Seats a front line of animals and three rows of crowd on wooden stands, then has Playing run
 * Stir, which makes both audiences react in an endless loop.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>The eight plush animals before a crowd. They flinch after a second and cheer after three.</summary>
public sealed class OnlookersScene : ShowScene
{
    public override string Name => "onlookers";
    public override string Shows => "the plush animals and a crowd: watching, flinching at 1 s, cheering at 3 s";

    public override void Build()
    {
        LightPreset.Window.Build();
        var stands = new StuffSet().Box(Stuff.Planks, new(0, -0.5f, 20), new(80, 1, 60));
        // Each step is centred at half its height, so it stands on the ground and its top meets
        // the seats below: row 2 is 5.4 high, centred at 2.7, with seats at 3 + 2 * 1.2 = 5.4.
        for (var row = 0; row < 3; row++) stands.Box(Stuff.Wood.Dyed(Dyes.Slate), new(0, 1.5f + row * 0.6f, 23 + row * 2),
            new(40, 3 + row * 1.2f, 2));
        stands.Show("Stands");
        var crowd = Enumerable.Range(0, 3)
            .SelectMany(static row => Seats.Line(new(-16, 3 + row * 1.2f, 23 + row * 2), new(16, 3 + row * 1.2f, 23 + row * 2), 22));
        Audience[] all = [Onlookers.Seat(Seats.Line(new(-9.8f, 0, 18), new(9.8f, 0, 18), 8, 3.2f)), Onlookers.Crowd(crowd)];
        Look(new(0, 6, -5), new(0, 3, 18), 32);
        Playing.Begin(Stir(all));
    }

    /// <summary>
    /// One round takes 1 + 2 + 4 = 7 s, so the second flinch comes at 8 s and the second cheer at
    /// 10 s.
    /// </summary>
    static IEnumerator<Wait> Stir(Audience[] all)
    {
        while (true)
        {
            yield return 1;
            foreach (var audience in all) audience.Flinch();
            yield return 2;
            foreach (var audience in all) audience.Cheer();
            yield return 4;
        }
    }
}
