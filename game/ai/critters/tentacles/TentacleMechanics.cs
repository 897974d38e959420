using KZ.Game;
using Skein.Components;
using Lumbervane.Common;
using Wire;

/// <summary>Paces the tentacles of a stage on the server. They appear one by one, and grow more aggressive as the round goes on.</summary>
public sealed class TentacleMechanics : Component
{
    /// <summary>The length that counts for a round which is too short for all tentacles to appear.</summary>
    public const float RondaSinLimite = 300;

    const float ShortestIdling = 2;

    public TentacleController?[]? tentacles;

    /// <summary>
    /// The range of the delay before the first tentacle appears, and the time before the end of the round when all have, in seconds.
    /// </summary>
    public float minStartDelay, maxStartDelay, roundTimeAdjustment;

    /// <summary>The waiting position, and the positions that a tentacle gets when it appears.</summary>
    public Vector3 disabledPosition, idlePosition, attackPosition, retretePosition;

    public float startingIdleTime, startingAttackTime, startingTargetedAttackChance;

    /// <summary>
    /// Whether idling gets shorter, and attacks get longer, by the time between two appearances in total. Otherwise the manual values count.
    /// </summary>
    public bool AutoCalculateTimes = true;
    public float ManualIdleTimer = 10, ManualAttackTimer = 20;

    /// <summary>Whether the positions are drawn in the physics debug view.</summary>
    public bool DebugPositions = true;

    /// <summary>The time of the round at which each tentacle appears, and whether it has.</summary>
    public float[] tentacleTimes = [];
    public bool[] tentacleTriggers = [];

    public float roundTime, adjustedRountTime, step, stageTimer, IdleTime, AttackTime;
    public bool gameStarted;

    NetRoundOrganiser? organiser;

    /// <summary>Hides all tentacles, and chooses their order and their times at random.</summary>
    public void GameStarted()
    {
        if (!NetworkServer.active || tentacles is not { Length: > 0 and var count }) return;
        stageTimer = 0;
        if (GameManagerNew.Instance.Live()?.RotationConfig is not { } rotation) return;
        roundTime = rotation.StageTimeLimit;
        adjustedRountTime = roundTime - roundTimeAdjustment;
        var first = Dice.Shared.Range(minStartDelay, maxStartDelay);
        if (first >= adjustedRountTime) adjustedRountTime = RondaSinLimite - roundTimeAdjustment;
        step = (adjustedRountTime - first) / count;
        for (var i = 0; i < count; i++)
        {
            var other = Dice.Shared.Range(0, count);
            var tmpTentacle = tentacles[i];
            (tentacles[i], tentacles[other]) = (tentacles[other], tmpTentacle);
        }

        (tentacleTimes, tentacleTriggers) = (new float[count], new bool[count]);
        for (var i = 0; i < count; i++)
        {
            tentacleTimes[i] = i == 0 ? first : first + step * Dice.Shared.Range(i - 1f, i);
            if (tentacles[i].Live() is not { } tentacle) continue;
            tentacle.idlePosition = tentacle.attackPosition = tentacle.retretePosition = disabledPosition;
            (tentacle.idleTime, tentacle.attackTime) = (startingIdleTime, startingAttackTime);
            tentacle.targetedAttackChance = startingTargetedAttackChance;
        }
        (IdleTime, AttackTime) = AutoCalculateTimes ? (step, step) : (ManualIdleTimer, ManualAttackTimer);
        gameStarted = true;
    }

    protected override void OnStarted()
    {
        if (tentacles is null) return;
        tentacleTimes = new float[tentacles.Length];
        tentacleTriggers = new bool[tentacles.Length];
        organiser = NetRoundOrganiser.Instance;
        if (organiser != null) organiser.OnGameStart += GameStarted;
    }

    protected override void OnFrame()
    {
        if (DebugPositions && Physics.Drawn) DrawPositions();
        if (!NetworkServer.active || !gameStarted || tentacles is null) return;
        stageTimer += Clock.Delta;
        var entered = RaiseDueTentacles(tentacles);
        var chance = startingTargetedAttackChance + Math.Clamp((float)Clock.SinceSceneLoaded / adjustedRountTime * 100, 0, 100);
        foreach (var tentacle in tentacles)
        {
            if (tentacle == null) continue;
            tentacle.targetedAttackChance = Math.Clamp(chance, 0, 100);
            if (!entered) continue;
            tentacle.idleTime = Math.Max(Math.Min(tentacle.idleTime - IdleTime / tentacles.Length, adjustedRountTime), ShortestIdling);
            tentacle.attackTime = Math.Max(Math.Min(tentacle.attackTime + AttackTime / tentacles.Length, adjustedRountTime), 0);
        }
    }

    protected override void OnDestroyed()
    {
        if (organiser != null) organiser.OnGameStart -= GameStarted;
    }

    /// <summary>
    /// Lets the tentacles appear whose time has come, and returns whether there were any. Each rises at its next change of state.
    /// </summary>
    bool RaiseDueTentacles(TentacleController?[] all)
    {
        var any = false;
        for (var i = 0; i < Math.Min(all.Length, tentacleTimes.Length); i++)
        {
            if (tentacleTriggers[i] || tentacleTimes[i] >= stageTimer || all[i].Live() is not { } tentacle) continue;
            tentacle.idlePosition = idlePosition;
            tentacle.attackPosition = attackPosition;
            tentacle.retretePosition = retretePosition;
            any = tentacleTriggers[i] = true;
        }
        return any;
    }

    void DrawPositions()
    {
        DebugX.DrawX(attackPosition, 5, new(1, 0, 0));
        DebugX.DrawX(idlePosition, 5, new(1, 1, 0));
        DebugX.DrawX(retretePosition, 5, Colour.White);
        DebugX.DrawX(disabledPosition, 5, new(0.5f, 0.5f, 0.5f));
    }
}
