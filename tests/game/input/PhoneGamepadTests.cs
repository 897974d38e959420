/*
 * Feeds raw axis values to a PhoneGamepad and checks whether its description makes it a classic
 * controller, whose triggers are read from axes 17 and 18. The result is followed from the trigger
 * values to an action of the user it was added to.
 */
using KZ.Input;

namespace Tests.game.input;

public sealed class PhoneGamepadTests : InputTest
{
    /// <summary>
    /// Either the two ids or the product name is enough. Another product id is not, and
    /// capabilities cut off in the middle must count as no match instead of throwing.
    /// </summary>
    [Theory]
    [InlineData("""{"vendorId":1356,"productId":616}""", "Some pad", true)]
    [InlineData("", "PLAYSTATION(R)3 Controller", true)]
    [InlineData("""{"vendorId":1356,"productId":1476}""", "Some pad", false)]
    [InlineData("""{"vendorId":""", "Some pad", false)]
    public void The_classic_controller_has_its_triggers_on_axes_of_their_own(string capabilities, string product, bool classic)
    {
        KZMandos.Iniciar();
        Seat(0);
        var pad = new PhoneGamepad(new DeviceDescription
        {
            Interface = "Android",
            Class = "AndroidGameController",
            Product = product,
            Capabilities = capabilities,
        });
        Manager.AddDevice(InputDevices.Plug(pad), 1, false);
        var axes = new float[32];
        (axes[17], axes[18]) = (1.3f, -0.4f);
        pad.Queue(0, axes);
        Frames(1);
        Assert.Equal((classic ? 1 : 0, 0f), (pad.LeftTrigger.Value, pad.RightTrigger.Value));
        Assert.Equal(classic, Controls(1).UI.ShowPlayerNames.Held);
        Assert.Equal(classic ? "Classic controller" : product, pad.DisplayName);
    }
}
