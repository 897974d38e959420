using KZ.Core;

// Local effects on every machine: the engine's smoke, and the camera angles, which turn with the deck.
public sealed partial class CraneController
{
    public ParticleSystem?[]? EngineSmokeStacks;

    /// <summary>Smoke particles a second, at rest and while turning fast.</summary>
    public float MinSmokeRate = 10, MaxSMokeRate = 100;

    /// <summary>Burst of particles when the deck starts to turn.</summary>
    public int startBurstcount = 20;

    public float IdleParticleSpeed = 1, ActiveParticleSpeed = 3;
    public Colour IdleColour, ActiveColour;

    /// <summary>Searched for when missing.</summary>
    public CMVcamTargeter? cameraTargeterRef;

    bool startBurst;
    Transform? cameraOffsetRoot;
    Transform?[] cameraOffsetNodes = [];

    /// <summary>Camera angles that the nodes were created for, and the transformation from world space to the deck's first pose.</summary>
    List<CMOffsets.CMOffset>? carriedOffsets;
    Matrix4x4 intoDeck;

    /// <summary>Angles of the game camera; null without any.</summary>
    public static CMOffsets? CamaraOffsets() => GlobalCamera.Current.Live()?.CameraScriptRef.Live();

    public void SetEngineSmokeColour(Colour colour)
    {
        foreach (var stack in EngineSmokeStacks ?? []) stack.Live()?.Colour = colour;
    }

    /// <summary>Sets the speed of the smoke. Only turning to the right increases it.</summary>
    public void SetEngineSmokeSpeed()
    {
        if (machineDeck == null) return;
        foreach (var stack in EngineSmokeStacks ?? [])
            stack.Live()?.Speed = Maths.Lerp(IdleParticleSpeed, ActiveParticleSpeed, 2 * machineDeck.Spin.Y);
    }

    public void SetEngineSmokeRate(bool StartBurst)
    {
        if (machineDeck == null) return;
        SetEngineSmokeSpeed();
        foreach (var stack in EngineSmokeStacks ?? [])
        {
            if (stack == null) continue;
            stack.Rate = Maths.Lerp(MinSmokeRate, MaxSMokeRate, machineDeck.Spin.Y);
            if (StartBurst) stack.Emit(startBurstcount);
        }
    }

    void PrepareCamera()
    {
        cameraTargeterRef = Find.First<CMVcamTargeter>();
        if (machineDeck == null) return;
        cameraOffsetRoot = new GameObject("Camera Offset Nodes", machineDeck.Transform).Transform;
        Matrix4x4.Invert(cameraOffsetRoot.WorldMatrix, out intoDeck);
    }

    void CarryCamera()
    {
        if (CamaraOffsets().Live() is not { Offsets: var angles }) return;
        // The camera may load this stage's angles only after the crane has started.
        if (angles != carriedOffsets && cameraOffsetRoot != null) LayNodes(angles);
        for (var i = 0; i < Math.Min(angles.Count, cameraOffsetNodes.Length); i++)
            if (cameraOffsetNodes[i].Live() is { } node) angles[i].TargetOffset = node.DrawnPosition;

        if (cameraTargeterRef == null)
        {
            cameraTargeterRef = Find.First<CMVcamTargeter>();
            return;
        }
        cameraTargeterRef.GetOrientations();
        cameraTargeterRef.SetOrientation();
    }

    void LayNodes(List<CMOffsets.CMOffset> angles)
    {
        foreach (var old in cameraOffsetNodes) old.Live()?.GameObject.Destroy();
        carriedOffsets = angles;
        cameraOffsetNodes = new Transform?[angles.Count];
        for (var i = 0; i < angles.Count; i++)
        {
            var node = cameraOffsetNodes[i] = new GameObject($"Camera Offset Node {i}", cameraOffsetRoot).Transform;
            node.LocalPosition = Vector3.Transform(angles[i].TargetOffset, intoDeck);
        }
    }
}
