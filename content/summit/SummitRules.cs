using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Stages.Summit;
using KZ.Networking.Utils.Spawn;

namespace KZ.Content;

/// <summary>Fits the cable cars to the mode, and lets the camera's middle travel with them.</summary>
sealed class SummitRules : Component
{
    /// <summary>Cars that are further apart are not shown together: the middle goes to the one that holds the players.</summary>
    const float Together = 14;

    TelefericosManager director = null!;
    float parting;
    Transform? middle;

    public CableCar Red { get; set; } = null!;
    public CableCar Green { get; set; } = null!;

    protected override void OnCreated()
    {
        var mode = KZNetUtils.GetCurrentMode();
        director = Get<TelefericosManager>()!;
        parting = director.probabilidadSeparar;

        // Those who come back need a car to come back to, and hills and bases stand still.
        director.soportesRompibles = GameModes.Current.IsElimination;
        director.movimientoLibre = mode is not (GameModeEnum.KingOfTheHill or GameModeEnum.CaptureTheFlag or GameModeEnum.Rumble);

        // The steps spare a crowded melee its first falls. Between cars that never part, a head would stick in their slit for good.
        foreach (var step in Red.Steps.Concat(Green.Steps)) step.Object.SetActive(director.soportesRompibles);
        var unused = mode == GameModeEnum.Waves
            ? Green.Tub.Object.GetAllInChildren<KZSpawnPoint>().Except(Green.Controller.puntosEnemigos)
            : Red.Spares;
        foreach (var point in unused) point.GameObject.SetActive(false);
    }

    protected override void OnStarted() => middle = Find.First<GlobalCameraMarker>().Live()?.TrackingDummy;

    protected override void OnFrame()
    {
        // The last two, on a car each, would wait for each other.
        director.probabilidadSeparar = Aboard(Red) == 1 && Aboard(Green) == 1 ? 0 : parting;
        if (middle == null || Red.Controller.Caida && Green.Controller.Caida) return;
        var (red, green) = (Red.Tub.Transform.DrawnPosition, Green.Tub.Transform.DrawnPosition);
        var share = Red.Controller.Caida ? 1 : Green.Controller.Caida ? 0 : 0.5f;
        var apart = Math.Clamp(Math.Abs(red.X - green.X) / Together - 1, 0, 1);
        if (share == 0.5f) share = Maths.Lerp(share, Aboard(Green) > Aboard(Red) ? 1 : 0, apart * 2);
        middle.Position = Vector3.Lerp(red, green, share) + Vector3.UnitY * Site.EdgeHeight;
    }

    static int Aboard(CableCar car) => car.Controller.ContarJugadoresVivos();
}
