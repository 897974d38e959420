using KZ.Game;
using KZ.Game.PlayArea;
using KZ.UI.Menu;

namespace Voriz;

// The steps and frames of a bruiser.
partial class Actor
{
    /// <summary>The seconds between two searches for targets.</summary>
    public const float TARGET_UPDATE_FREQ = 0.5f;

    /// <summary>The seconds for which a corpse falls on outside the play area. It has left every picture by then.</summary>
    const float LongestFall = 5;

    static bool missesManager;

    float fallenFor;

    float timeSinceTarget = TARGET_UPDATE_FREQ;

    /// <summary>
    /// The kill volume that is killing the bruiser. The other parts, which follow into the volume, must not trigger it again.
    /// </summary>
    internal KillVolume? killedBy;

    protected override void OnStep()
    {
        if (!initialized || movementHandeler is null) return;
        if (Wire.NetworkServer.active) FreezeLostCorpse();
        if (!AreDisabled)
        {
            controlHandeler.GetInput();
            UpdateState();
        }
        if (!PauseManager.IsPaused) movementHandeler.Emote();
    }

    /// <summary>Takes a corpse that would fall for ever out of the simulation, and puts it back when the bruiser is resurrected.</summary>
    void FreezeLostCorpse()
    {
        var rested = fallenFor >= LongestFall;
        var lost = _actorState == ActorState.Dead && PlayAreaCache.InPlayArea(bodyHandeler.Chest.Position) is null;
        fallenFor = lost ? fallenFor + Clock.Step : 0;
        if (rested == fallenFor >= LongestFall) return;
        foreach (var body in GameObject.GetAllInChildren<Body>()) body.Kinematic = !rested;
    }

    /// <summary>Whether the global manager stops all bruisers. Without a manager all play on, and a warning is logged once.</summary>
    static bool AreDisabled
    {
        get
        {
            if (GlobalManager.HasInstance) return GlobalManager.I!.disableActors;
            if (!missesManager) LogLV.LogFormatW("There is no global manager that could stop the bruisers.");
            missesManager = true;
            return false;
        }
    }

    /// <summary>Lets the muscles work for one step of the current state, and restores a share of their strength.</summary>
    public void UpdateState()
    {
        movementHandeler.stateChange = _actorState != lastActorState;
        if (movementHandeler.stateChange && ((_actorState | lastActorState) & ActorState.Dead) != 0)
        {
            bodyHandeler.AllowSleep(_actorState == ActorState.Dead);
            killedBy = null;
        }
        switch (_actorState)
        {
            case ActorState.Dead: movementHandeler.Dead(); break;
            case ActorState.Unconscious: movementHandeler.Unconscious(); break;
            case ActorState.Stand: movementHandeler.Stand(); break;
            case ActorState.Run: movementHandeler.Run(); break;
            case ActorState.Jump: movementHandeler.Jump(); break;
            case ActorState.Fall: movementHandeler.Fall(); break;
            case ActorState.Climb: movementHandeler.Climb(); break;
            case ActorState.Swim: movementHandeler.Swim(); break;
            case ActorState.Drive: movementHandeler.Drive(); break;
            case ActorState.Idle: movementHandeler.Idle(); break;
        }
        // The field is read again because the movement may have changed the state. That counts as no change in the next step.
        lastActorState = _actorState;

        if (_actorState is ActorState.Jump or ActorState.Fall)
        {
            applyedForce = 0.5f;
            return;
        }
        if (IsLimp)
        {
            applyedForce = 0.1f;
            inputSpamForceModifier = 1;
        }
        applyedForce = Math.Clamp(applyedForce + 0.5f * Clock.Step, 0.01f, 1);
        inputSpamForceModifier = Math.Clamp(inputSpamForceModifier + 0.5f * Clock.Step, 0.01f, 1);
    }

    protected override void OnFrame()
    {
        if (initialized && !IsLimp && DrawBruiser)
        {
            timeSinceTarget += Clock.Delta;
            if (timeSinceTarget >= TARGET_UPDATE_FREQ)
            {
                timeSinceTarget = 0;
                Targeting();
            }
            Speak();
            if (PlayAreaCache.InPlayArea(bodyHandeler.Chest.Position) is null)
            {
                statusHandeler.TryKill(true);
                deathType = DeathType.Falling;
            }
        }
        effectsHandeler.UpdateFaceState();
        if (targetingHandeler != null) targetingHandeler.FindVoiceTriggers();
    }

    /// <summary>Searches for targets now, instead of waiting for the next regular search.</summary>
    public void Targeting()
    {
        targetingHandeler.FindTargets(TargetingHandeler.TargetingType.TargetableByActors);
        targetingHandeler.FindActors();
    }

    /// <summary>Destroys the bruiser at the end of this frame. Until then its death is decided, raised and sent.</summary>
    internal IEnumerator<Wait> DespawnAfterFrame()
    {
        yield return Wait.EndOfFrame;
        GameObject.Destroy();
    }
}
