using VoiceType = VoiceTag.VoiceType;

namespace Voriz;

// The voice of a bruiser, and when it speaks.
partial class Actor
{
    const int PlayerVoices = 12, Voices = 16;

    Voice _voice;

    /// <summary>The voice packs, in the order of <see cref="Voice"/>.</summary>
    public VoicePack[] voicePack = [];

    /// <summary>Whether the bruiser gets a random voice when it is created.</summary>
    public bool RandomVoice = true;

    /// <summary>Whether the bruiser has greeted the one that it holds. Cleared when it lets go or moves.</summary>
    public bool hasTriggeredBudBud;

    /// <summary>The voice. A number without a voice, which may come over the network, becomes a random one.</summary>
    public Voice voice
    {
        get => _voice;
        set => _voice = value is >= 0 and < (Voice)Voices ? value : GetRandomVoice(true, false);
    }

    /// <summary>The voice pack of the bruiser, or null.</summary>
    public VoicePack? VoicePack => (int)_voice < voicePack.Length ? voicePack[(int)_voice] : null;

    /// <summary>A random voice for players or for computer bruisers, and the first voice for a puppet.</summary>
    public static Voice GetRandomVoice(bool player, bool ai) =>
        ai ? (Voice)Dice.Shared.Range(PlayerVoices, Voices) : player ? (Voice)Dice.Shared.Range(0, PlayerVoices) : 0;

    /// <summary>The voice of a name. A text that names none gives a random player's voice.</summary>
    public static Voice GetVoiceFromString(string? value) =>
        Enum.TryParse<Voice>(value, out var named) && Enum.IsDefined(named) ? named : GetRandomVoice(true, false);

    /// <summary>The name of a voice. Null for a number without one.</summary>
    public static string? GetVoiceString(Voice value) => Enum.GetName(value);

    public void Laugh() => Say(EffectsHandeler.VoiceType.Laugh, VoiceType.VoiceLaugh);

    /// <summary>Greets a bruiser.</summary>
    public void BudBud()
    {
        effectsHandeler.BudBud();
        effectsHandeler.TagVoice(VoiceType.VoiceBudBud, 1.5f);
        hasTriggeredBudBud = true;
    }

    /// <summary>Greets a bruiser that this one holds, or mumbles. Called once a frame.</summary>
    void Speak()
    {
        var friend = FriendIn(bodyHandeler.Grab(MovementHandeler.Side.Left));
        if (friend == null) friend = FriendIn(bodyHandeler.Grab(MovementHandeler.Side.Right));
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

    /// <summary>Says something that fits the situation, now and then.</summary>
    void Mumble()
    {
        if (VoicePack.Live() is not { } pack) return;
        var roll = Dice.Shared.Range(0f, 10000f);
        // The packs give the odds for a frame at 60 Hz. Scaling them keeps bruisers from talking more on a faster screen.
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
            // This chance is not scaled, because a hit lasts for one frame, however short.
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

    static Actor? FriendIn(GrabSlot hand) =>
        hand.Interactable is { triggerBudBud: true } held ? held.actor : null;
}
