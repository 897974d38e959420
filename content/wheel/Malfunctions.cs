/*
 * Sets up the timed faults of the wheel, the record and the carriages, and makes them noticeable
 * on all machines. Add hands the bodies and the record's motor to WheelEscalation, which runs the
 * timing. Alarm builds a clip and a switched-off spark effect for each fault; when the sparks go
 * on, CueOnEnable fires a cue that repeats them elsewhere. Separately, the host script Warn
 * watches for the next fault and rattles the pieces concerned.
 */
using Audio;
using KZ.Content.Sounds;
using static KZ.WheelEscalation;

namespace KZ.Content;

/// <summary>Adds the wheel's three malfunctions with their warnings, and sends its alarm and sparks to the other machines.</summary>
static class Malfunctions
{
    public static void Add(Stage stage, BurgerWheel wheel, Gramophone record)
    {
        var hub = new Vector3(0, BurgerWheel.HubHeight, -2.2f);
        var faults = new GameObject("Malfunctions").Add<WheelEscalation>();
        faults.EscalationTime = 55;
        faults.SecondEscalationTime = 35;
        faults.FinalEscalationTime = 35;
        faults.AxleRef = record.Drive;
        faults.SpeedMultiplier = 16;
        faults.PotentialFrameBreaks = [.. wheel.Stars.Select(static star => star.Body)];
        faults.CarriageRefs = [.. wheel.Carriages.Select(static carriage => carriage.Body)];
        (faults.frameEscalationStartClip, faults.frameEscalationStartParticleEffect) = Alarm(stage, "alarm-frame", hub);
        (faults.speedEscalationStartClip, faults.speedEscalationStartParticleEffect) = Alarm(stage, "alarm-speed", new(0, 0.4f, -7));
        (faults.carriageEscalationStartClip, faults.carriageEscalationStartParticleEffect) = Alarm(stage, "alarm-carriage", hub);

        // The cues are created here on each machine, outside the host script, which only fires
        // them. Each kind that Coming can report needs an entry, or the lookup in Warn throws.
        Dictionary<int, Cue> warnings = new()
        {
            [Frame] = Rattle(wheel.Stars),
            [Speed] = Rattle(record.Pieces),
            [Carriage] = Rattle(wheel.Carriages),
        };
        stage.HostScript(Warn);

        Cue Rattle(Piece[] pieces) => stage.Cue(() => Array.ForEach(pieces, static piece => piece.Rattle()));

        IEnumerator<Wait> Warn()
        {
            // One round for each entry, after which the script ends.
            for (var left = warnings.Count; left > 0; left--)
            {
                yield return Wait.Until(() => faults.Coming is { Seconds: <= Stage.WarningSeconds });
                // A carriage that has sunk already would end the malfunction.
                faults.CarriageRefs.RemoveAll(static carriage => carriage == null);
                warnings[faults.Coming!.Value.Kind].Fire();
                // The fault was at most one warning time away, so after twice that it has begun
                // and cannot be announced again.
                yield return 2 * Stage.WarningSeconds;
            }
        }
    }

    static (AudioClip?, ParticleAutoDisable) Alarm(Stage stage, string sound, Vector3 at)
    {
        var clip = SoundContent.Clip(sound);
        var sparks = new GameObject("Sparks");
        // Must be off before the components go on, or CueOnEnable would run before the sparks are
        // wanted.
        sparks.SetActive(false);
        sparks.Transform.Position = at;
        sparks.Add<ParticleSystem>(static system =>
        {
            // Comes first because the settings below override some of what it sets.
            Bulbs.Sparks(system);
            system.Duration = 2;
            system.Loop = false;
            system.Rate = 130;
            system.Speed = (5, 12);
            system.Size = 0.5f;
            system.Limit = 150;
        });
        var raised = stage.Cue(() =>
        {
            // The host's own sparks are on already, as that is what fired the cue; the other
            // machines switch theirs on and play the clip.
            if (Stage.HasAuthority) return;
            sparks.SetActive(true);
            if (AudioController.HasInstance) AudioController.Instance.Play2D(clip);
        });
        sparks.Add<CueOnEnable>(telling => telling.Cue = raised);
        return (clip, sparks.Add<ParticleAutoDisable>());
    }

    /// <summary>Fires a cue whenever the host switches its object on.</summary>
    sealed class CueOnEnable : Component
    {
        /// <summary>
        /// Has to be set before the object is switched on, since OnEnabled uses it without a check.
        /// </summary>
        public Cue Cue { get; set; } = null!;

        protected override void OnEnabled() => Cue.Fire();
    }
}
