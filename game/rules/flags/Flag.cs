using KZ.Game;
using KZ.Networking.Utils;
using Wire;

namespace KZ.Gamemodes.CTF;

/// <summary>A crew's flag, which rivals carry to their own base for a point.</summary>
public sealed class Flag : ModeObjective
{
    /// <summary>Set on the server once the flag has been captured or lost. From then on it no longer counts.</summary>
    public bool Captured;

    /// <summary>The renderer that shows the crew's colour; null for the flag's own.</summary>
    public Renderer? _targetRenderer;

    public int _materialIndex;

    /// <summary>Seconds for which bases ignore a new flag.</summary>
    const double Settling = 0.1;

    readonly double appeared = Clock.StepNow;
    int _crewID = KZNetUtils.NoCrew;

    public event Action<Flag>? OnKilled;

    public int CrewID
    {
        get => _crewID;
        set => CrewIDChanged(value);
    }

    public Material? TargetMaterial =>
        field = field.Live() ?? (_targetRenderer.Live() ?? Get<Renderer>()).Live()?.Materials.ElementAtOrDefault(_materialIndex);

    /// <summary>
    /// Whether bases still ignore the flag. On a narrow stage it may appear inside a foreign base, to which nobody has carried it.
    /// </summary>
    public bool HasJustAppeared => Clock.StepNow - appeared < Settling;

    protected override bool InPlay => !Captured;

    public void CrewIDChanged(int value)
    {
        SetSyncVar(value, ref _crewID, CrewSync.Bit);
        UpdateColour();
    }

    public void UpdateColour()
    {
        if (TargetMaterial != null && _crewID != KZNetUtils.NoCrew) TargetMaterial.Colour = CrewSync.ColourOf(_crewID);
    }

    public void Capture() => Captured = true;

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => CrewSync.Write(writer, initialState, syncVarDirtyBits, _crewID);

    public override void OnDeserialize(NetworkReader reader, bool initialState) => CrewID = CrewSync.Read(reader, initialState) ?? _crewID;

    protected override void Lose()
    {
        Capture();
        OnKilled?.Invoke(this);
    }
}
