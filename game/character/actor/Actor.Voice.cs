using VoiceType = VoiceTag.VoiceType;

namespace Voriz;

// What a bruiser says, and with whose voice.
partial class Actor
{
    const int PlayerVoices = 12, Voices = 16;

    Voice _voice;

    /// <summary>The packs of all voices, in the order of <see cref="Voice"/>.</summary>
    public VoicePack[] voicePack = [];

    /// <summary>Picks a random voice when the bruiser is made.</summary>
    public bool RandomVoice = true;

    /// <summary>The greeting has been said and waits until nobody holds on any more.</summary>
    public bool hasTriggeredBudBud;

    /// <summary>The voice pack; a number that names no voice, as it may come over the network, becomes a random voice.</summary>
    public Voice voice
    {
        get => _voice;
        set => _voice = value is >= 0 and < (Voice)Voices ? value : GetRandomVoice(true, false);
    }

    /// <summary>The pack of the bruiser's voice, or null.</summary>
    public VoicePack? VoicePack => (int)_voice < voicePack.Length ? voicePack[(int)_voice] : null;

    /// <summary>A player's voice, a computer bruiser's, or the first one for a puppet.</summary>
    public static Voice GetRandomVoice(bool player, bool ai) =>
        ai ? (Voice)Dice.Shared.Range(PlayerVoices, Voices) : player ? (Voice)Dice.Shared.Range(0, PlayerVoices) : 0;

    /// <summary>The voice of that name; a random player's voice for a text that names none.</summary>
    public static Voice GetVoiceFromString(string? value) =>
        Enum.TryParse<Voice>(value, out var named) && Enum.IsDefined(named) ? named : GetRandomVoice(true, false);

    /// <summary>The name of a voice; null for a number without one.</summary>
    public static string? GetVoiceString(Voice value) => Enum.GetName(value);

    public void Laugh() => Say(EffectsHandeler.VoiceType.Laugh, VoiceType.VoiceLaugh);

    /// <summary>Greets.</summary>
    public void BudBud()
    {
        effectsHandeler.BudBud();
        effectsHandeler.TagVoice(VoiceType.VoiceBudBud, 1.5f);
        hasTriggeredBudBud = true;
    }

    /// <summary>Greets whom it holds, or mumbles as things are; once a frame.</summary>
    void Speak()
    {
        var friend = Greets(bodyHandeler.Grab(MovementHandeler.Side.Left));
        if (friend == null) friend = Greets(bodyHandeler.Grab(MovementHandeler.Side.Right));
        var quiet = controlHandeler.onGround && _actorState == ActorState.Stand && Clock.StepRealNow - lastActorStateChange > 3;
        if (friend == null || !quiet)
        {
            hasTriggeredBudBud = false;
        }
        else if (!hasTriggeredBudBud)
        {
            if (friend.ControlledBy != ControlledTypes.Human) return;
            BudBud();
            friend.hasTriggeredBudBud = true;
            friend.Later(friend.BudBud, 0.5f);
            return;
        }
        Mumble();
    }

    /// <summary>Says something now and then that fits.</summary>
    void Mumble()
    {
        if (VoicePack.Live() is not { } pack) return;
        var roll = Dice.Shared.Range(0f, 10000f);
        // The odds are those of a frame at 60 Hz: on a faster screen nobody talks more.
        var chance = roll / (Clock.Delta * 60);
        var driver = controlHandeler;
        if ((!driver.onGround && driver.leftGrab && driver.leftCanClimb) || driver.rightGrab)
        {
            if (chance <= pack.grabbing) Say(EffectsHandeler.VoiceType.Mungy, VoiceType.VoiceMungy);
        }
        else if (_actorState == ActorState.Idle)
        {
            if (driver.idleTimer <= 25 && chance <= pack.idle) Say(EffectsHandeler.VoiceType.Meh, VoiceType.VoiceMeh);
        }
        else if (statusHandeler.healthDamage > 5)
        {
            // A hit lasts for one frame, however short.
            if (roll <= pack.healthy) Say(EffectsHandeler.VoiceType.Doh, VoiceType.VoiceLaugh);
        }
        else if (chance <= pack.lowHealth)
        {
            Laugh();
        }
    }

    void Say(EffectsHandeler.VoiceType line, VoiceType tag)
    {
        effectsHandeler.VoiceBox(line, false);
        effectsHandeler.TagVoice(tag);
    }

    static Actor? Greets(GrabSlot hand) =>
        hand.Interactable is { triggerBudBud: true } held ? held.actor : null;
}
