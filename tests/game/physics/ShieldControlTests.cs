/*
 * Plays the same five moves on the keyboard and on a gamepad and checks which strike or guard the
 * shield enters for each. Try puts the player back, feeds timed sets of held inputs to the paired
 * device and then lets go, while a handler on PhaseChanged notes the outcomes in order. Held is
 * the common language, which OnPad and OnKeys turn into device input.
 */
using KZ.Show;
using Voriz;
using static KZ.Objetos.KZEscudoCapitan;

namespace Tests.game.physics;

/// <summary>Free mode on the arena, played with a real device.</summary>
public sealed class ShieldControlTests : GameTest
{
    [Flags]
    enum Held { None = 0, Arm = 1, Duck = 2, Jump = 4, Walk = 8 }

    readonly Keyboard keyboard = new();
    readonly Gamepad pad = new();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_lid_lies_before_the_player_and_each_move_comes_out_on_purpose(bool withPad)
    {
        Pair(withPad ? pad : keyboard);
        Play();
        var (player, shield) = (Actor.CachedActors[0], Assert.Single(Sueltos));
        Seconds(1);
        Assert.InRange(Vector3.Distance(shield.Transform.Position, player.bodyHandeler.Chest.Position), 2, 3.2f);
        player.Put(shield.Transform.Position);
        Until(() => shield.Portador == player, 1);
        var seen = new List<string>();
        shield.PhaseChanged += () =>
        {
            // The phase alone can't tell a light press from a held one by name, so a strike is
            // noted by its move and the rest as guard.
            if (shield.FaseActual is Fase.Golpe or Fase.Bloqueo) seen.Add(shield.Golpeando ? $"{shield.MovimientoActual}" : "guard");
        };

        Try((Held.Arm, 0.1));
        Try((Held.Walk, 0.2), (Held.Walk | Held.Arm, 0.1), (Held.Walk, 0.1));
        Try((Held.Duck, 0.4), (Held.Duck | Held.Arm, 0.1), (Held.Duck, 0.2));
        Try((Held.Jump, 0.1), (Held.None, 0.1), (Held.Arm, 0.1));
        // The same button as in the first try, but held for 0.6 seconds instead of 0.1, which
        // gives the guard and no strike.
        Try((Held.Arm, 0.6));
        Assert.Equal(["Embestida", "Barrido", "Gancho", "Picado", "guard"], seen);

        void Try(params (Held Held, double Seconds)[] presses)
        {
            player.Put(new Vector3(0, 0, -1.5f));
            Seconds(1.5);
            // The added release ends the move and leaves nothing held when the next try begins.
            foreach (var (held, seconds) in presses.Append((Held.None, 1.5)))
            {
                if (withPad) pad.Queue(OnPad(held));
                else keyboard.Queue([.. OnKeys(held)]);
                Seconds(seconds);
            }
        }
    }

    static GamepadState OnPad(Held held) => new GamepadState { LeftStick = held.HasFlag(Held.Walk) ? Vector2.UnitX : default }
        .With(GamepadButton.RightShoulder, held.HasFlag(Held.Arm))
        .With(GamepadButton.East, held.HasFlag(Held.Duck))
        .With(GamepadButton.South, held.HasFlag(Held.Jump));

    /// <summary>
    /// A key's index is its bit in Held, so both orders must agree: Space has index 2, and 1
    /// &lt;&lt; 2 is 4, which is Jump.
    /// </summary>
    static IEnumerable<Key> OnKeys(Held held) => new[] { Key.Period, Key.LeftCtrl, Key.Space, Key.D }.Where((_, bit) => held.HasFlag((Held)(1 << bit)));
}
