/*
 * Checks a loading bar built by hand from a filler image and a retry message: how its steps add up
 * to the fill and the finish event, and how routines wait for a retry press.
 */
using KZ.UI.Utils;
using Tests.engine.@interface;

namespace Tests.game.ui;

public sealed class LoadingBarTests : InterfaceTest
{
    readonly LoadingBar bar;

    public LoadingBarTests() => bar = RectArea.Create("Bar").GameObject.Add<LoadingBar>(static bar =>
    {
        bar._imageFiller = RectArea.Create("Filler", bar.Transform).GameObject.Add<Image>();
        bar._retryMessage = new GameObject("Retry", bar.Transform);
    });

    [Fact]
    public void Steps_and_sub_steps_add_up_to_the_fill()
    {
        (bar.LoadSteps, bar.TotalSubSteps) = (3, 100);
        // 120 is beyond the total of 100 and fills just one step of three; 50 then fills half of
        // the next, so the bar stands at 1/3 + 1/6 = 0.5.
        bar.UpdateSubLoad(120);
        bar.UpdateSubLoad(50);
        Assert.Equal(0.5f, bar._imageFiller!.Amount, 0.001f);
        bar.TotalSubSteps = 2;
        var finished = 0;
        bar._onFinish.Add(() => finished++);
        bar.IncreaseSubStep();
        // The event must wait for the last sub-step and then fire once.
        Assert.Equal(0, finished);
        bar.IncreaseSubStep();
        Assert.Equal((1f, 1), (bar._imageFiller.Amount, finished));
    }

    [Fact]
    public void One_press_ends_every_wait_for_a_retry()
    {
        // Two routines wait at the same time, and a single press must release both. Meanwhile the
        // retry message takes the place of the filler.
        Routine[] waits = [bar.Run(bar.ActivateRetryUIAndWait()), bar.Run(bar.ActivateRetryUIAndWait())];
        Frames(3);
        Assert.Equal((true, false, false), (bar._retryMessage!.Active, bar._imageFiller!.GameObject.Active, waits[0].Finished));
        Push(GamepadButton.North);
        Assert.All(waits, static wait => Assert.True(wait.Finished));
        Assert.Equal((false, true), (bar._retryMessage.Active, bar._imageFiller.GameObject.Active));
    }
}
