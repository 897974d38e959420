/*
 * Runs a scripted jump in physics steps. OnStarted picks the step of the jump; OnStep then walks
 * if asked, presses and releases jump, and passes each step from take-off onwards to Record, which
 * keeps the maxima, the state changes and the landing. After recordSteps it stops the walk, logs
 * one line, raises Finished and destroys itself, so a probe serves for a single jump.
 */
using System.Text;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.DebugTools;

/// <summary>Measures a jump: makes the bruiser on its object jump once, logs the result, and removes itself.</summary>
[CallOrder(-2000)]
public sealed class KZJumpProbe : Component
{
    /// <summary>Whether the bruiser walks along +z before the jump.</summary>
    public bool forward;

    /// <summary>
    /// All three count physics steps. With these values a walking probe presses jump at step 60,
    /// releases it at 64 and records steps 60 to 149; a standing one does so at 0, 4 and 0 to 89.
    /// </summary>
    public int walkSteps = 60, holdSteps = 4, recordSteps = 90;

    readonly StringBuilder _states = new();
    Actor? _actor;
    /// <summary>
    /// The -1 in _lastState makes the first recorded state count as a change; in _landStep it means
    /// no landing yet.
    /// </summary>
    int _step, _jumpStep, _lastState = -1, _landStep = -1;
    Vector3 _startHips, _startCom, _takeoffCom;
    float _walkSpeed, _maxRise, _maxComRise, _maxUpVel, _maxHorizVel;

    /// <summary>Raised with the logged line.</summary>
    public event Action<string>? Finished;

    /// <summary>
    /// The mean of the body parts' centres weighted by mass: 2 kg at height 1 and 1 kg at height 4
    /// give (2 + 4) / 3 = 2. Without any mass it returns zero instead of dividing by it.
    /// </summary>
    public Vector3 CenterOfMass
    {
        get
        {
            var sum = Vector3.Zero;
            var mass = 0f;
            foreach (var body in GetAllInChildren<Body>()) (sum, mass) = (sum + body.WorldCentreOfMass * body.Mass, mass + body.Mass);
            return mass > 0 ? sum / mass : Vector3.Zero;
        }
    }

    protected override void OnStarted() => (_actor, _jumpStep) = (Get<Actor>(), forward ? walkSteps : 0);

    protected override void OnStep()
    {
        // Steps before the bruiser is complete aren't counted, so the walk has its full length.
        if (_actor == null || _actor.inputHandler == null || _actor.bodyHandeler == null) return;
        var input = _actor.inputHandler;
        var centre = CenterOfMass;
        if (_step == 0) _startCom = centre;
        // Repeated on each step, so the bruiser keeps walking during the jump as well.
        if (forward) input.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 1);
        if (_step == _jumpStep)
        {
            _takeoffCom = centre;
            _startHips = _actor.bodyHandeler.Hips.Position;
            // The average over the whole walk, including the time spent getting up to speed.
            _walkSpeed = forward ? Level(centre - _startCom) / (Clock.Step * walkSteps) : 0;
            input.SetDigitalInput(INPUT_JUMP, true, forceOverride: true);
        }
        if (_step == _jumpStep + holdSteps) input.SetDigitalInput(INPUT_JUMP, false, forceOverride: true);
        if (_step >= _jumpStep) Record(_actor, centre, _step - _jumpStep);
        if (++_step < _jumpStep + recordSteps) return;

        if (forward) input.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0);
        var line = $"[JUMPPROBE] gravedad={Physics.Gravity} forward={forward} velCaminar={_walkSpeed:F2}m/s subidaCadera={_maxRise:F2}m "
            + $"subidaCOM={_maxComRise:F2}m velYmax={_maxUpVel:F1} velHorizMax={_maxHorizVel:F1} "
            + $"aterriza@{_landStep * Clock.Step:F2}s estados: {_states}";
        Log.Info(line);
        Finished?.Invoke(line);
        Destroy();
    }

    void Record(Actor actor, Vector3 centre, int step)
    {
        var hips = actor.bodyHandeler.Hips;
        var onGround = actor.controlHandeler.onGround;
        // The maxima begin at 0, so a bruiser that only sinks reports a rise of 0.
        _maxRise = Math.Max(_maxRise, hips.Position.Y - _startHips.Y);
        _maxComRise = Math.Max(_maxComRise, centre.Y - _takeoffCom.Y);
        _maxUpVel = Math.Max(_maxUpVel, hips.PartRigidbody!.Velocity.Y);
        _maxHorizVel = Math.Max(_maxHorizVel, Level(hips.PartRigidbody.Velocity));
        if ((int)actor.actorState != _lastState) _states.Append($"{step}:{actor.actorState}(g={onGround}) ");
        _lastState = (int)actor.actorState;
        // Ground contact in the first holdSteps + 10 steps is ignored, since the feet may not have
        // left the ground yet; with 4 held steps, a landing counts from step 15. If none is seen,
        // _landStep stays -1 and the logged time is negative.
        if (_landStep != -1 || step <= holdSteps + 10 || !onGround) return;
        _landStep = step;
        _states.Append($"[aterriza: alcance={Level(centre - _takeoffCom):F2}m] ");
    }

    static float Level(Vector3 way) => (way with { Y = 0 }).Length();
}
