using KZ.Game;
using KZ.Networking.Utils;
using Voriz;
using Wire;

/// <summary>The hill of king of the hill. The server tracks the bruisers on it; every machine shows its owner's colour and score.</summary>
public sealed class TheHill : ModeObjective
{
    public const int NoCount = -1;

    const uint ColourBit = 1, CountBit = 2;

    public delegate void HillTickHandler(TheHill hill, Actor? owner);

    public Label? countText;

    /// <summary>The hill's own material, which takes the owner's colour.</summary>
    public Material? targetMaterial;

    // The number of colliders of each bruiser that are inside.
    readonly Dictionary<Actor, int> playersInTheHill = new(4);
    Colour _targetColor = Colour.White;
    int _hillCount = NoCount, shownCount = NoCount;
    float tickTimer;

    /// <summary>Raised once a second on the server, while the hill can be captured.</summary>
    public static event HillTickHandler? OnHillTick;

    public event Action<TheHill>? OnKilled;

    /// <summary>The only bruiser on the hill; null while it is empty or contested, and on clients.</summary>
    public Actor? currentOwner { get; private set; }

    public Colour targetColor => _targetColor;

    /// <summary>The score of the owner's crew, or <see cref="NoCount"/>.</summary>
    public int hillCount => _hillCount;

    public bool Captureable
    {
        get;
        set
        {
            field = value;
            UpdateOwner();
        }
    } = true;

    protected override bool InPlay => true;

    public void UpdateCount(int count) => SetSyncVar(count, ref _hillCount, CountBit);

    public void UpdateOwner()
    {
        PurgeGoneActors();
        currentOwner = null;
        if (Captureable && playersInTheHill.Count == 1)
            foreach (var alone in playersInTheHill.Keys) currentOwner = alone;
        SetSyncVar(currentOwner.Live()?.primaryColor ?? Colour.White, ref _targetColor, ColourBit);
    }

    public void PurgeGoneActors()
    {
        foreach (var actor in playersInTheHill.Keys)
            if (actor == null || actor.actorState == Actor.ActorState.Dead || KZNetUtils.IsAbandoned(actor)) playersInTheHill.Remove(actor!);
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState)
    {
        var bits = initialState ? ColourBit | CountBit : syncVarDirtyBits;
        if (!initialState) writer.WritePackedUInt32(bits);
        if ((bits & ColourBit) != 0) writer.Write(_targetColor);
        if ((bits & CountBit) != 0) writer.WritePackedUInt32((uint)_hillCount);
        return bits != 0;
    }

    public override void OnDeserialize(NetworkReader reader, bool initialState)
    {
        var bits = initialState ? ColourBit | CountBit : reader.ReadPackedUInt32();
        if ((bits & ColourBit) != 0) _targetColor = reader.ReadColor();
        if ((bits & CountBit) != 0) _hillCount = (int)reader.ReadPackedUInt32();
    }

    /// <summary>Counts a collider that enters (1) or leaves (-1) the hill's trigger.</summary>
    internal void Count(Collider collider, int change)
    {
        if (!NetworkServer.active || collider.Trigger || collider.GetInParents<Actor>() is not { } actor) return;
        var before = playersInTheHill.GetValueOrDefault(actor);
        if (before + change > 0) playersInTheHill[actor] = before + change;
        else playersInTheHill.Remove(actor);
        if (before == 0 || before + change == 0) UpdateOwner();
    }

    protected override void OnFrame()
    {
        if (targetMaterial != null) targetMaterial.Colour = Vector4.Lerp(targetMaterial.Colour, _targetColor, 0.1f);
        if (countText != null && shownCount != _hillCount) (shownCount, countText.Text) = (_hillCount, _hillCount < 0 ? "" : $"{_hillCount}");

        // The time scale stops this timer in a pause. In a room, where the host's pause stops nobody, the hill goes on counting.
        if (!NetworkServer.active || !Captureable || (tickTimer -= Clock.Delta) >= 0) return;
        UpdateOwner();
        OnHillTick?.Invoke(this, currentOwner);
        tickTimer = 1;
    }

    protected override void Lose()
    {
        Captureable = false;
        UpdateCount(NoCount);
        OnKilled?.Invoke(this);
    }

    internal static void ResetStatics() => OnHillTick = null;
}
