/*
 * Runs the sandbox's play: it creates the player, bots and test zombies, dresses them, and
 * respawns the player after a death or a fall. CreateActor makes the bare bruiser; coroutines such
 * as Dress and AttachCamera finish the work over later frames, once the actor is initialised.
 * Since an actor can be destroyed while they wait, they check it again after waiting. OnFrame
 * reads the keys, watches the player and drops vanished bots from _ai, but apart from the F1 key
 * it does nothing until start-up has set _ready.
 */
using Costumes;
using KZ.Zombis;
using Voriz;

namespace KZ.DebugTools;

/// <summary>The developers' sandbox: a bruiser to steer, sparring partners and every costume, without a match.</summary>
public sealed partial class KZDebugMap : Component
{
    public const string Scene = "DebugMap", Option = "-sandbox";

    /// <summary>Enough to survive the six punches of the zombie's test.</summary>
    const float ZombieHealth = 300;

    /// <summary>
    /// Height of the hips below which the player counts as fallen off the stage.
    /// </summary>
    const float LostBelow = -60;

    public Transform? playerSpawn;
    public Transform[] aiSpawns = [];
    public KZDebugCamera? debugCamera;

    /// <summary>The catalogue and the key of a stage. When both are set, it replaces the practice mat.</summary>
    public string externalCatalog = "", externalSceneKey = "";

    /// <summary>
    /// Bots get aiCrew as their crewID, while the player has crew 0.
    /// </summary>
    public int aiCrew = 10, aiPerClick = 1;
    public float respawnDelay = 3;

    readonly List<Actor> _ai = [];
    Actor? _player;
    bool _ready;
    /// <summary>
    /// The Clock.Now at which the player was first seen dead or lost; -1 while all is well.
    /// </summary>
    double _playerDeadTime = -1;
    List<CostumeSaveEntry> _presets = [];
    List<ColorObject> _colours = [];
    CostumeSaveEntry? _playerCostume, _aiCostume;
    ColorObject? _playerColour;
    /// <summary>
    /// Overrides the chosen palette colour for the player; null means no special skin.
    /// _trajeEspecial has a meaning only together with it.
    /// </summary>
    Colour? _pielEspecial;
    Colour _trajeEspecial;
    AICostume _aiCostumeMode;

    enum AICostume { Random, AsPlayer, Chosen }

    public static KZDebugMap? Instance { get; private set; }

    /// <summary>Whether the menu's window is open, which then takes keys and mouse.</summary>
    public static bool MenuOpen { get; set; }

    public Actor? Player => _player;
    public IReadOnlyList<Actor> AIActors => _ai;
    public bool Ready => _ready;

    static Dice Dice => Dice.Shared;
    /// <summary>
    /// Null until the costume pool and its resources exist; StartUp waits for it before anything is
    /// spawned.
    /// </summary>
    static Template? BruiserTemplate => CostumePool.I.Live()?.BruiserResources.Live()?.GetData<Template>("Player");

    Vector3 SpawnPlace => playerSpawn != null ? playerSpawn.Position : Vector3.Zero;
    CostumeSaveEntry? AnyPreset => _presets.Count > 0 ? Dice.Pick(_presets) : null;

    /// <summary>
    /// Replaces the current player, if there is one, with a new bruiser at playerSpawn, or one unit
    /// above the origin without it. The look and the camera follow in coroutines, because the new
    /// actor isn't initialised yet.
    /// </summary>
    public void SpawnPlayer()
    {
        _player.Live()?.GameObject.Destroy();
        _player = playerSpawn != null
            ? CreateActor(playerSpawn.Position, playerSpawn.Rotation, ai: false)
            : CreateActor(Vector3.UnitY, Quaternion.Identity, ai: false);
        _player.GameObject.Add<KZDebugPlayerInput>().viewCamera = debugCamera;
        _playerDeadTime = -1;
        ApplyPlayerLook();
        Run(AttachCamera(_player));
    }

    public void SpawnAI(int count)
    {
        for (var i = 0; i < count; i++)
        {
            // Up to one unit of scatter on x and z keeps bots that draw the same point from
            // starting in exactly the same place. Without points, they stand six units from the
            // player's spawn in a random direction, one unit up.
            var place = aiSpawns.Length > 0
                ? Dice.Pick(aiSpawns).Position + new Vector3(Dice.Range(-1f, 1f), 0, Dice.Range(-1f, 1f))
                : SpawnPlace + AnyLevelDirection() * 6 + Vector3.UnitY;
            var actor = CreateActor(place, Maths.FromEuler(0, Dice.Range(0f, 360f), 0), ai: true);
            _ai.Add(actor);
            // Chosen without a chosen costume falls through to a random preset, which is null if
            // there are no presets; Dress then leaves the costume alone.
            var costume = _aiCostumeMode switch
            {
                AICostume.AsPlayer => _playerCostume,
                AICostume.Chosen when _aiCostume is not null => _aiCostume,
                _ => AnyPreset,
            };
            Run(Dress(actor, costume, _colours.Count > 0 ? Dice.Pick(_colours) : null));
        }

        // The circle's second coordinate becomes z, so the direction has no height.
        static Vector3 AnyLevelDirection() => Dice.InCircle() is var at ? Maths.Direction(new Vector3(at.X, 0, at.Y)) : default;
    }

    /// <summary>Spawns a target that stands still, three metres in front of the player.</summary>
    public Actor SpawnZombiPrueba()
    {
        // Used when the player has no live body: the target then stands ahead of the spawn place
        // along +z.
        var from = SpawnPlace;
        var ahead = Vector3.UnitZ;
        if (_player.Live()?.bodyHandeler.Live() is { Hips: not null } body)
        {
            from = body.Hips.Position;
            // A player lying down may have a chest that points almost straight up or down. If the
            // level part is 0.1 long or less it gives no usable direction, so +z is kept.
            if (body.Chest.Forward with { Y = 0 } is var level && level.LengthSquared() > 0.01f) ahead = Vector3.Normalize(level);
        }
        var zombie = CreateActor(from + 3 * ahead + new Vector3(0, 0.5f, 0), Maths.LookRotation(-ahead, Vector3.UnitY), ai: true);
        // Set before KZZombiPrueba starts, because its SetUp fills health up to maxHealth.
        zombie.statusHandeler.maxHealth = ZombieHealth;
        _ai.Add(zombie);
        Run(DressZombi(zombie, AnyPreset));
        zombie.GameObject.Add<KZZombiPrueba>();
        return zombie;
    }

    public void RemoveAI(Actor actor)
    {
        if (actor != null) actor.GameObject.Destroy();
        // Compares references, so that the entry of an actor destroyed earlier can still be found
        // and removed.
        _ai.RemoveAll(one => ReferenceEquals(one, actor));
    }

    public void RemoveAllAI()
    {
        // Iterates over a copy, because RemoveAI shortens _ai.
        foreach (var actor in _ai.ToArray()) RemoveAI(actor);
    }

    /// <summary>Creates a bruiser that is never spawned on the network.</summary>
    public Actor CreateActor(Vector3 position, Quaternion rotation, bool ai)
    {
        var thing = BruiserTemplate!.Instantiate(position, rotation)!;
        // The new object can land in another scene, for instance while an external stage is the
        // active one. It is moved so that it belongs to the sandbox's scene.
        if (thing.Scene != GameObject.Scene) Scenes.Move(thing, GameObject.Scene!);
        var actor = thing.Get<Actor>()!;
        actor.IgnoreNetworkSetup = true;
        actor.ControlledBy = ai ? Actor.ControlledTypes.AI : Actor.ControlledTypes.Human;
        actor.IsAI = ai;
        (actor.playerID, actor.controllerID, actor.crewID) = ai ? (-1, -1, aiCrew) : (0, 0, 0);
        return actor;
    }

    public void ApplyPlayerLook()
    {
        if (_player != null) Run(Dress(_player, _playerCostume, _playerColour));
    }

    /// <summary>
    /// Applies the costume first and the colours after it, with the special skin last, so that it
    /// wins: with a palette colour and Oro both set, the player ends up in OroPiel and OroTraje. A
    /// null costume or colour leaves that part unchanged.
    /// </summary>
    public IEnumerator<Wait> Dress(Actor actor, CostumeSaveEntry? costume, ColorObject? colour)
    {
        while (actor != null && (!actor.initialized || actor.CostumeCompRef == null)) yield return Wait.NextFrame;
        if (actor != null && costume is not null) yield return Wait.For(actor.CostumeCompRef!.SetCostume(costume));
        if (actor == null) yield break;
        if (colour is not null) (actor.primaryColor, actor.CostumeColor) = (colour.GetColor(0), colour.GetColor(1));
        if (actor == _player && _pielEspecial is { } skin) (actor.primaryColor, actor.CostumeColor) = (skin, _trajeEspecial);
    }

    /// <summary>
    /// Waits for Dress to finish before colouring, so that the zombie's colours come last.
    /// </summary>
    public IEnumerator<Wait> DressZombi(Actor actor, CostumeSaveEntry? costume)
    {
        yield return Wait.For(Dress(actor, costume, null));
        if (actor != null) (actor.primaryColor, actor.CostumeColor) = (KZZombiPrueba.Piel, KZZombiPrueba.Ropa);
    }

    /// <summary>
    /// Waits for the hips to exist. If the player is replaced meanwhile, this run ends and the one
    /// started for the new player takes over.
    /// </summary>
    public IEnumerator<Wait> AttachCamera(Actor actor)
    {
        while (actor != null && actor.bodyHandeler.Live()?.Hips?.PartTransform == null) yield return Wait.NextFrame;
        if (actor == null || debugCamera == null) yield break;
        debugCamera.target = actor.bodyHandeler.Hips.PartTransform;
        debugCamera.SnapToTarget();
    }

    protected override void OnFrame()
    {
        var keys = InputDevices.Keyboard;
        // Handled before the check of _ready, so the menu can show the status during start-up.
        if (keys is not null && keys[Key.F1].Pressed) MenuOpen = !MenuOpen;
        if (!_ready) return;
        // The shortcuts rest while the menu is open; otherwise typing an "r" in the costume search
        // would respawn the player.
        if (keys is not null && !MenuOpen) ReadKeys(keys);
        WatchPlayer();
        _ai.RemoveAll(static actor => actor == null);
    }

    void ReadKeys(Keyboard keys)
    {
        if (keys[Key.F2].Pressed) SpawnAI(aiPerClick);
        if (keys[Key.F3].Pressed) RemoveAllAI();
        if (keys[Key.F5].Pressed) SpawnZombiPrueba();
        if (keys[Key.F4].Pressed && debugCamera != null) debugCamera.follow = !debugCamera.follow;
        if (keys[Key.R].Pressed) SpawnPlayer();
    }

    /// <summary>
    /// Waits respawnDelay seconds of game time before it respawns: with a delay of 3, a player lost
    /// at 10 s returns on the first frame after 13 s. If the player recovers before that, the timer
    /// is cleared.
    /// </summary>
    void WatchPlayer()
    {
        var lost = _player == null || _player.actorState == Actor.ActorState.Dead
            || _player.bodyHandeler.Live() is { Hips.Position.Y: < LostBelow };
        if (!lost) _playerDeadTime = -1;
        else if (_playerDeadTime < 0) _playerDeadTime = Clock.Now;
        else if (Clock.Now - _playerDeadTime > respawnDelay) SpawnPlayer();
    }

    internal static void ResetStatics() => (Instance, MenuOpen) = (null, false);
}
