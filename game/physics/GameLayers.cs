using static Toybox.Layers;

namespace KZ;

/// <summary>Names the layers that the game tells apart.</summary>
static class GameLayers
{
    public static void Register()
    {
        SetName(5, "UI");
        SetName(8, "Actor");
        SetName(9, "Kill Volume");
        SetName(Core.Loading.LoadScreenSystem.Layer, "Loading");
    }
}
