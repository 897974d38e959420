/*
 * Pins down when writes to a bruiser's input state become visible and which of them are dropped.
 * The tests write by input name straight into the state, run steps and read it back. Edges are
 * observed by Ear, a component on the bruiser that notes once per step what the driver reports.
 */
using Tests.game.character;
using Voriz;

namespace Tests.game.input;

/// <summary>The one input surface of a bruiser, on the host.</summary>
public sealed class InputStateTests : BruiserTest
{
    [Fact]
    public void A_press_or_release_is_seen_in_exactly_one_step()
    {
        var bruiser = Bruiser(settles: 0.1);
        var state = bruiser.inputHandler!;
        var ear = bruiser.GameObject.Add<Ear>();

        state.SetDigitalInput("Kick", true);
        Steps(3);
        state.SetDigitalInput("Kick", false);
        Steps(3);
        // Each write gives its edge to a single step. The three steps after the press read down,
        // held, held, and the three after the release read up and then nothing.
        Assert.Equal(["down", "held", "held", "up", "", ""], ear.Heard);

        // A tap between two steps.
        state.SetDigitalInput("Kick", true);
        state.SetDigitalInput("Kick", false);
        Steps(3);
        // Both writes fall before the same step, yet the edges are spread over two steps, so a
        // quick tap is not lost.
        Assert.Equal(["down", "up", ""], ear.Heard[^3..]);

        // Written twice, the edge is gone.
        state.SetDigitalInput("Kick", true);
        // The second write finds the input already down and wipes out the waiting edge, so the
        // step sees held without down.
        state.SetDigitalInput("Kick", true);
        Steps(1);
        Assert.Equal("held", ear.Heard[^1]);
    }

    [Fact]
    public void Invalid_writes_and_writes_while_locked_are_ignored()
    {
        var state = Bruiser(settles: 0.1).inputHandler!;
        // Values are cut to the range up to 1, so 3 is stored as 1. NaN and unknown names leave
        // that 1 in place.
        state.SetAnalogueInput("HoriMove", 3);
        Assert.Equal(1, state.GetAnalogueInput("HoriMove"));
        state.SetAnalogueInput("HoriMove", float.NaN);
        state.SetAnalogueInput("Sideways", 1);
        state.SetDigitalInput("Fly", true);
        Assert.Equal(1, state.GetAnalogueInput("HoriMove"));
        Assert.True(state.GetAnyInputDown());

        state.LockInput();
        state.SetAnalogueInput("HoriMove", 0);
        // The lock holds off flushing as well as writing. The same call empties the state once the
        // lock is gone.
        state.FlushCurrentInputs();
        Assert.Equal(1, state.GetAnalogueInput("HoriMove"));
        state.UnlockInput();
        state.FlushCurrentInputs();
        Assert.False(state.GetAnyInputDown());
    }

    [Fact]
    public void Stick_drift_does_not_reset_the_idle_time()
    {
        var state = Bruiser(settles: 0.1).inputHandler!;
        state.SetAnalogueInput("VertMove", 0.3f);
        Seconds(1);
        // A change of 0.005 is too small to count as input, so the second that has passed still
        // stands. Going on to 0.32 is enough to restart the time.
        state.SetAnalogueInput("VertMove", 0.305f);
        Assert.Equal(1, state.TimeSinceLastInput, 0.05f);
        state.SetAnalogueInput("VertMove", 0.32f);
        Assert.Equal(0, state.TimeSinceLastInput);
    }

    /// <summary>Hears the kick as the bruiser's driver does.</summary>
    sealed class Ear : Component
    {
        public readonly List<string> Heard = [];

        protected override void OnStep()
        {
            var driver = Get<Actor>()!.controlHandeler;
            // The edges are asked for before the level, because an input in its first step is also
            // down and would otherwise be noted as held.
            Heard.Add(driver.GetDigitalInputJustDown("Kick") ? "down" : driver.GetDigitalInputJustUp("Kick") ? "up" : driver.GetDigitalInput("Kick") ? "held" : "");
        }
    }
}
