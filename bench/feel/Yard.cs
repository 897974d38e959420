using KZ.App;
using KZ.Content;
using KZ.Core;
using KZ.Input;
using KZ.Show;
using Skein.Contexts;
using Voriz;
using Wire;

namespace Bench.Feel;

/// <summary>A floor with an edge on a host of its own, where bruisers are tried out: at z = <see cref="EdgeZ"/> it ends.</summary>
sealed class Yard
{
    public const float EdgeZ = 20;

    /// <summary>Seconds until a new bruiser feels blows in full.</summary>
    public const float Grace = 4.1f;

    static readonly Colour[] Crews = [Colour.FromHex("E8281C")!.Value, Colour.FromHex("33CBFF")!.Value];

    readonly List<GameObject> things = [];
    readonly List<Player> players = [];
    readonly Gamepad[] pads = [new(), new()];
    readonly Template template;

    public Yard(string[] arguments, Film? film)
    {
        Film = film;
        Dice.StartRun(1);
        var options = GameStart.WithoutMenu(arguments);
        Engine.Start(options with { Headless = film is null, Offscreen = film is not null, Width = Film.Width, Height = Film.Height });
        Window.Paused = true;
        GameStart.StepUntil(static () => GameStart.Done);
        Physics.Parallel = false;
        new GameObject("Interactions").Add<InteractableObjectManager>();
        // The yard has eyes and ears of its own.
        foreach (var camera in Find.All<Camera>()) camera.Enabled = false;
        foreach (var listener in Find.All<AudioListener>()) listener.Enabled = false;
        Ear = new GameObject("Ear").Add<AudioListener>().Transform;
        film?.Light();

        var request = Assets.Request<Template>("Player");
        LocalGame.NoMatch();
        NetMemberContext.LocalHostedGame = true;
        Global.Instance.WireManager!.LaunchHost();
        if (!Until(() => NetworkServer.localClientActive && ClientScene.ready && request.Done, 5))
            throw new InvalidOperationException("The yard's host does not start.");
        template = request.Result!;
        for (var i = 0; i < pads.Length; i++) EngineInputSystemManager.Instance.AddDevice(InputDevices.Plug(pads[i]), i, clearOld: true);
    }

    /// <summary>Where the pictures go, when some are wanted.</summary>
    public Film? Film { get; }

    public Transform Ear { get; }

    /// <summary>Varies places and headings; the same for each number of a try.</summary>
    public Dice Dice { get; } = new(1);

    /// <summary>Looks at every step of the present try.</summary>
    public Action? Watch { get; set; }

    /// <summary>Plays a try so many times, each on an empty floor. A film shows only the one that it asks for.</summary>
    public List<T> Repeat<T>(int times, Func<T> attempt)
    {
        var results = new List<T>();
        foreach (var number in Film is null ? Enumerable.Range(0, times) : [Film.Take])
        {
            // Seeds that lie evenly apart give first numbers that do so too.
            Dice.Reseed((number + 1) * (number + 7) * (number + 13) * 1_000_003 & int.MaxValue);
            Dice.Shared.Reseed(number);
            Slab(new(0, 0, EdgeZ - 30), 60, 60);
            results.Add(attempt());
            Clear();
        }
        return results;
    }

    /// <summary>A bruiser with a pad of its own, turned from z by so many degrees.</summary>
    public Player Join(Vector3 at = default, float heading = 0)
    {
        var seat = players.Count;
        var made = template.Instantiate(at, Maths.FromEuler(0, heading, 0))!;
        NetworkServer.AddPlayerForConnection(NetworkServer.connections[0], made, (short)seat);
        var actor = made.Get<Actor>()!;
        actor.crewID = seat;
        actor.primaryColor = Crews[seat];
        players.Add(new Player(this, actor, pads[seat]));
        return players[seat];
    }

    /// <summary>Adds a player who looks along z, and an opponent at that distance, at most so many degrees aside, turned at random.</summary>
    public (Player First, Player Other) Face(float distance, float aside)
    {
        var pair = (Join(), Join(Player.Way(Dice.Range(-aside, aside)) * distance, Dice.Range(0f, 360f)));
        Seconds(Grace + Dice.Range(0f, 0.5f));
        return pair;
    }

    /// <summary>A fixed box that hands look for.</summary>
    public GameObject Block(Vector3 centre, Vector3 size, bool isTarget = true) =>
        Keep(Solids.Box("Block", centre, size, isTarget), new(0.62f, 0.68f, 0.6f));

    /// <summary>A box like those of the arena, for throwing.</summary>
    public Body Crate(Vector3 centre, float mass = 18)
    {
        var crate = Block(centre, new(0.6f));
        var record = crate.Get<InteractableObject>()!;
        (record.damageModifier, record.priorityModifier) = (InteractableObject.Damage.Object, InteractableObject.Priority.Medium);
        return crate.Add<Body>(body => body.Mass = mass);
    }

    public void Step()
    {
        Film?.Aim();
        Engine.Frame(Clock.Step);
        Film?.Shoot();
        Watch?.Invoke();
    }

    public void Seconds(float seconds) => Until(static () => false, seconds);

    /// <summary>Steps until something is so; false when the time ran out.</summary>
    public bool Until(Func<bool> done, float seconds)
    {
        for (var steps = (int)MathF.Round(seconds / Clock.Step); steps > 0; steps--)
        {
            if (done()) return true;
            Step();
        }
        return done();
    }

    void Slab(Vector3 top, float width, float depth) => Keep(Piece.Make("Slab", slab =>
    {
        slab.Transform.Position = top;
        slab.Floor("Floor", width / 2, depth / 2, 0, Stuff.Wood).Unseen();
    }), new(0.74f, 0.78f, 0.82f));

    GameObject Keep(GameObject thing, Colour colour)
    {
        things.Add(thing);
        if (Film is not null) Film.Show(thing, colour);
        return thing;
    }

    void Clear()
    {
        Watch = null;
        Film?.Cut();
        foreach (var pad in pads) pad.Queue(default);
        foreach (var player in players) NetworkServer.Destroy(player.Actor.GameObject);
        foreach (var thing in things) thing.Destroy();
        players.Clear();
        things.Clear();
        // Long enough for a tap to be forgotten and a sound to end.
        Seconds(1);
    }
}
