using KZ.Gamemodes;
using KZ.Networking.Utils;
using Wire;

namespace KZ.Game;

/// <summary>On a remote client: switches the cabins' kill volumes off as soon as it is known that waves are played.</summary>
public sealed class KZTrawlerOleadasCliente : Component
{
    double _hasta, _proxima;

    protected override void OnStarted() => _hasta = Clock.Now + 20;

    protected override void OnFrame()
    {
        if (Clock.Now < _proxima) return;
        _proxima = Clock.Now + 0.5;
        if (!NetworkServer.active && Clock.Now <= _hasta)
        {
            if (KZNetUtils.GetCurrentMode() != GameModeEnum.Waves || KZTrawlerOleadas.FindBoat().Live() is not { } boat) return;
            KZTrawlerOleadas.OpenCabins(boat.trawlerHull);
        }
        GameObject.Destroy();
    }
}
