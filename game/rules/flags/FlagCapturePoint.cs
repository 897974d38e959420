using KZ.Networking.Utils;
using Wire;

namespace KZ.Gamemodes.CTF;

/// <summary>A crew's base. A foreign flag that enters its trigger is captured.</summary>
public sealed class FlagCapturePoint : NetworkBehaviour
{
    const int FlashCall = 0x3d91c6a5;
    const float HalfFlash = 0.5f;

    public delegate void FlagCaptureHandler(FlagCapturePoint point, Flag flag);

    /// <summary>A material slot that shows the crew's colour.</summary>
    public readonly record struct RenderTarget(Renderer? renderer, int materialIndex = 0);

    public RenderTarget[] _targetRenderers = [];

    /// <summary>Raised on every machine when the flash of a capture begins.</summary>
    public readonly Bindable Flashed = new();

    Routine? flashSequence;
    int _crewID;

    static FlagCapturePoint()
    {
        RegisterRpcDelegate<FlagCapturePoint>(FlashCall, static (point, _) => point.RpcFlashColor());
    }

    /// <summary>Raised on the server when a flag is captured.</summary>
    public static event FlagCaptureHandler? OnFlagCapture;

    public int CrewID
    {
        get => _crewID;
        set => CrewIDChanged(value);
    }

    public void CrewIDChanged(int value)
    {
        SetSyncVar(value, ref _crewID, CrewSync.Bit);
        UpdateColour();
    }

    public Material? TargetMaterial(int target) =>
        _targetRenderers[target].renderer.Live()?.Materials.ElementAtOrDefault(_targetRenderers[target].materialIndex);

    public void ConfigureRuntime(Renderer? renderer) => _targetRenderers = [new RenderTarget(renderer)];

    public void UpdateColour()
    {
        Stop(flashSequence);
        Paint(CrewSync.ColourOf(_crewID));
    }

    public void FlashColor()
    {
        Stop(flashSequence);
        flashSequence = Run(Flash());
        Flashed.Raise();
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => CrewSync.Write(writer, initialState, syncVarDirtyBits, _crewID);

    public override void OnDeserialize(NetworkReader reader, bool initialState) => CrewID = CrewSync.Read(reader, initialState) ?? _crewID;

    internal void Receive(Collider collider)
    {
        // Without a listener, so outside a round, a captured flag would never be replaced.
        if (!NetworkServer.active || OnFlagCapture is null) return;
        if (collider.Get<Flag>() is not { Captured: false, HasJustAppeared: false } flag || flag.CrewID == _crewID) return;
        flag.Capture();
        FlashColor();
        SendRPCInternal(StartRpc(FlashCall), Transport.ReliableChannel, nameof(RpcFlashColor));
        OnFlagCapture(this, flag);
    }

    protected override void OnEnabled()
    {
        if (KZNetUtils.GetCurrentMode() != GameModeEnum.CaptureTheFlag) GameObject.SetActive(false);
        else UpdateColour();
    }

    protected override void OnTriggerEntered(Collider other) => Receive(other);

    // The host has flashed already.
    void RpcFlashColor()
    {
        if (!NetworkServer.active) FlashColor();
    }

    /// <summary>Fades the base to white and back along a cubic curve.</summary>
    IEnumerator<Wait> Flash()
    {
        var colour = CrewSync.ColourOf(_crewID);
        for (var time = -HalfFlash; time < HalfFlash; time += Clock.Delta)
        {
            Paint(Vector4.Lerp(colour, Colour.White, MathF.Pow(1 - Math.Abs(time) / HalfFlash, 3)));
            yield return Wait.NextFrame;
        }
        Paint(colour);
    }

    void Paint(Colour colour)
    {
        for (var target = 0; target < _targetRenderers.Length; target++)
            if (TargetMaterial(target).Live() is { } material) material.Colour = colour;
    }

    internal static void ResetStatics() => OnFlagCapture = null;
}
