using KZ.Core;
using KZ.Gamemodes;
using KZ.Stages.Summit;
using KZ.Networking.Utils.Spawn;

namespace KZ.Content;

/// <summary>Adapts the cable cars to the mode, and moves the camera's middle with them.</summary>
sealed class SummitRules : Component
{
    /// <summary>
    /// The greatest distance at which both cars are kept in view. Beyond it the middle goes to the car that holds the players.
    /// </summary>
    const float Together = 14;

    TelefericosManager director = null!;
    float parting;
    Transform? middle;

    public CableCar Red { get; set; } = null!;
    public CableCar Green { get; set; } = null!;

    protected override void OnCreated()
    {
        var mode = GameModes.Current;
        director = Get<TelefericosManager>()!;
        parting = director.probabilidadSeparar;

        // Modes with respawning need a car to respawn in, so there the arms hold.
        director.soportesRompibles = mode.IsElimination;
        director.movimientoLibre = !mode.NeedsSteadyGround;

        // The steps prevent early falls in a crowded melee. Where the cars never part, a head could get stuck in the slit between them for
        // good.
        foreach (var step in Red.Steps.Concat(Green.Steps)) step.Object.SetActive(director.soportesRompibles);
        var unused = mode.Mode == GameModeEnum.Waves
            ? Green.Tub.Object.GetAllInChildren<KZSpawnPoint>().Except(Green.Controller.puntosEnemigos)
            : Red.Spares;
        foreach (var point in unused) point.GameObject.SetActive(false);
    }

    protected override void OnStarted() => middle = Find.First<GlobalCameraMarker>().Live()?.TrackingDummy;

    protected override void OnFrame()
    {
        // The last two bruisers would wait for each other if each had a car of their own, so the cars stay together.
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
