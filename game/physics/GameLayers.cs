using static Toybox.Layers;

namespace KZ;

/// <summary>The physics layers of the game, and which of them collide.</summary>
static class GameLayers
{
    /// <summary>The layer of visual debris. It lies on the stage, but bruisers, triggers and queries ignore it.</summary>
    public const int Debris = Physics.UnseenLayer;

    /// <summary>All that a camera sees during a headset's own pause.</summary>
    public const string HeadsetPause = "LayerPause";

    public static void Register()
    {
        SetName(0, "Default");
        SetName(Debris, "Debris");
        SetName(5, "UI");
        SetName(8, "Actor");
        SetName(9, "Kill Volume");
        SetName(12, "Actor Only");
        SetName(13, "Ball");
        SetName(14, "Ball Only");
        SetName(15, "Ignore All");
        SetName(16, "Tentacle");
        SetName(17, "Critter");
        SetName(18, "Toy");
        SetName(20, "Cargo Only");
        for (var layer = 0; layer < Count; layer++)
        {
            Physics.SetCollide(Layers.Find("Ignore All"), layer, false);
            Physics.SetCollide(Layers.Find("Ball Only"), layer, layer == Layers.Find("Ball"));
            Physics.SetCollide(Layers.Find("Actor Only"), layer, layer == Layers.Find("Actor"));
            Physics.SetCollide(Layers.Find("Cargo Only"), layer, layer == Layers.Find("Cargo Only"));
            Physics.SetCollide(Debris, layer, layer == 0);
        }
        SetName(Core.Loading.LoadScreenSystem.Layer, "Loading");
        SetName(View.VRUtils.PanelLayer, "Headset panels");
        SetName(Utils.PeripheralHandler.Layer, "Alert");
        SetName(27, HeadsetPause);
    }
}
