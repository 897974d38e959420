namespace Voriz;

/// <summary>The tuning of a computer bruiser, which grows with a difficulty from 0 to 1.</summary>
public sealed class AIProfile : Asset
{
    public const int MAX_PLAYER_COUNT = 8;

    public enum DifficultyCurveType { Constant, Linear, Custom }

    /// <summary>A value of the tuning, as a curve over the difficulty.</summary>
    public sealed class DifficultyCurve
    {
        public DifficultyCurveType _curveType;
        public Curve _curve = null!;

        public DifficultyCurve(float constant) => SetConstant(constant);
        public DifficultyCurve(float beginningDifficulty, float endDifficulty) => SetLinear(beginningDifficulty, endDifficulty);
        public DifficultyCurve(Curve curve) => SetCustom(curve);

        public void SetConstant(float constant) => (_curveType, _curve) = (DifficultyCurveType.Constant, Curve.Linear(0, constant, 1, constant));

        public void SetLinear(float beginningDifficulty, float endDifficulty) =>
            (_curveType, _curve) = (DifficultyCurveType.Linear, Curve.Linear(0, beginningDifficulty, 1, endDifficulty));

        public void SetCustom(Curve curve) => (_curveType, _curve) = (DifficultyCurveType.Custom, curve);

        public float GetValue(float difficulty) => _curve.At(difficulty);
    }

    /// <summary>Factors on the pause between punches and on the wait before a throw.</summary>
    public DifficultyCurve _punchDelayModifier = new(1), _liftTimerModiferr = new(1);

    /// <summary>An enemy farther away than the first distance is always chased, and one nearer than the second never.</summary>
    public DifficultyCurve _aiForceFollowDistancer = new(2), _reachDistance = new(0.5f);

    /// <summary>An enemy in between is chased once the pause between punches has run down to this many seconds.</summary>
    public DifficultyCurve _punchFollowTime = new(1);

    public DifficultyCurve _moveSpeedModifer = new(1), _punchForceModifer = new(1), _punchDamageModifer = new(1);

    /// <summary>The seconds of a punch's wind-up, and of a knock-out.</summary>
    public DifficultyCurve _punchWindup = new(0.2f), _revivalStartTime = new(5);

    /// <summary>Whether the bruiser stands still while it punches, so that whoever steps away in time isn't hit.</summary>
    public bool _standsToPunch;

    public DifficultyCurve _recievedDamageModifer = new(1);

    public static float CalcuateDifficulty(int playerCount, float difficultyModifer) =>
        Math.Clamp(playerCount * difficultyModifer / MAX_PLAYER_COUNT, 0, 1);

    public static float CalculateDifficultyBasedValue(Curve curve, float difficulty) => curve.At(difficulty);

    /// <summary>Remembers a bruiser's own tuning, and returns the call that restores it when a player drives the bruiser again.</summary>
    public static Action Remember(Actor actor)
    {
        var status = actor.statusHandeler;
        var shortest = status.minUnconsciousTime;
        var longest = status.maxUnconsciousTime;
        var suffers = status._damageModifer;
        var force = actor._punchForceModifer;
        var damage = actor._punchDamageModifer;
        var pace = actor.movementHandeler is MovementHandeler_HumanoidMediumEctomorph legs ? legs._cycleModifer : 1;
        return () =>
        {
            status.minUnconsciousTime = shortest;
            status.maxUnconsciousTime = longest;
            status._damageModifer = suffers;
            (actor._punchForceModifer, actor._punchDamageModifer) = (force, damage);
            if (actor.movementHandeler is MovementHandeler_HumanoidMediumEctomorph legs) legs._cycleModifer = pace;
        };
    }

    /// <summary>Tunes a computer bruiser; any other is left as it is.</summary>
    public void ProcessActor(Actor actor, int playerCount, float difficultyModifer)
    {
        if (actor.controlHandeler is not ControlHandeler_Computer driver) return;
        var difficulty = CalcuateDifficulty(playerCount, difficultyModifer);
        actor.statusHandeler.SetMaxUnconsciousTime(_revivalStartTime.GetValue(difficulty));
        actor.statusHandeler._damageModifer = _recievedDamageModifer.GetValue(difficulty);
        actor._punchForceModifer = _punchForceModifer.GetValue(difficulty);
        actor._punchDamageModifer = _punchDamageModifer.GetValue(difficulty);
        driver._punchFollowDistance = _aiForceFollowDistancer.GetValue(difficulty);
        driver._punchFollowTime = _punchFollowTime.GetValue(difficulty);
        driver._punchreachDistance = _reachDistance.GetValue(difficulty);
        driver._liftTimerModifier = _liftTimerModiferr.GetValue(difficulty);
        driver._punchDelayModifer = _punchDelayModifier.GetValue(difficulty);
        driver._windupTime = _punchWindup.GetValue(difficulty);
        driver._standsToPunch = _standsToPunch;
        if (actor.movementHandeler is MovementHandeler_HumanoidMediumEctomorph muscles) muscles._cycleModifer = _moveSpeedModifer.GetValue(difficulty);
    }
}
