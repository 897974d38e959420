using KZ.UI;
using Voriz;

namespace Costumes;

/// <summary>The costume in the editor: an item and a dye for each slot, and a voice. The model wears every change at once.</summary>
public sealed class CostumeCustomization : Component
{
    public delegate void ItemChanged();

    public sealed class Slot(CostumeSlot kind = CostumeSlot.Head)
    {
        public CostumeSlot Kind => kind;

        /// <summary>The catalogue's items for this slot.</summary>
        public List<CostumeObject> Items =>
            field ??= CostumePool.I.Live()?.CostumeDatabase.Live()?.GetAllCostumeObjects().FindAll(item => item.Slot == kind) ?? [];

        /// <summary>The index of the chosen item; -1 for none.</summary>
        public int CurrentIndex { get; internal set; } = -1;

        /// <summary>The chosen dye; 0 for none. It is kept while the items are stepped through.</summary>
        public ushort Dye { get; internal set; }

        public CostumeObject? Item => Items.ElementAtOrDefault(CurrentIndex);

        /// <summary>Whether the slot has an item that can be dyed.</summary>
        public bool TakesDye => Item is { TakesDye: true };

        /// <summary>The dye that is visible on the item; 0 for none.</summary>
        public ushort WornDye => TakesDye ? Dye : default;
    }

    public readonly List<Slot> Slots = [];

    /// <summary>The bruiser that wears the costume.</summary>
    public Actor? actorInstance;

    public VoiceBubble? Bubble;
    public Actor.Voice DefaultVoice = Actor.Voice.BOO;

    /// <summary>The number of voices that a costume may have, from the first one on.</summary>
    public int Voices;

    readonly RigCombine rigCombine = new();
    readonly RemoveUnseenMesh removeUnseenMesh = new();
    readonly Dice dice = Dice.Own("Costume editor");
    CostumeSaveEntry opened = new();

    /// <summary>Raised when an item or a dye has changed.</summary>
    public event ItemChanged? OnItemChange;

    public Actor.Voice voice { get; private set; } = Actor.Voice.BOO;

    /// <summary>The costume's voice, with which the model speaks.</summary>
    public Actor.Voice Voice
    {
        get => voice;
        set
        {
            voice = value;
            if (actorInstance != null) actorInstance.voice = value;
        }
    }

    /// <summary>Whether items, dyes or voice differ from the costume that was opened.</summary>
    public bool HasChanges => ToEntry() is var now && (!now.Match(opened) || now.Voice != opened.Voice);

    /// <summary>Starts editing a costume. Items that the catalogue lacks are left out.</summary>
    public void Open(CostumeSaveEntry entry)
    {
        foreach (var slot in Slots)
        {
            slot.CurrentIndex = -1;
            slot.Dye = 0;
            foreach (var (id, dye) in entry.CostumeSaveItemList)
                if (slot.Items.FindIndex(item => item.Id == id) is >= 0 and var index) (slot.CurrentIndex, slot.Dye) = (index, dye);
        }
        Voice = entry.Voice == "" ? DefaultVoice : Actor.GetVoiceFromString(entry.Voice);
        opened = ToEntry();
        Changed();
    }

    /// <summary>A new costume from the choices, without a name.</summary>
    public CostumeSaveEntry ToEntry() => new()
    {
        Voice = Actor.GetVoiceString(voice) ?? "",
        CostumeSaveItemList =
        [
            .. Slots.Where(static slot => slot.Item is not null)
                .Select(static slot => new CostumeSaveEntry.CostumeSaveItem(slot.Item!.Id, slot.WornDye)),
        ],
    };

    /// <summary>Shows a costume on the model. The choices stay.</summary>
    public void Wear(CostumeSaveEntry entry) =>
        actorInstance.Live()?.CostumeCompRef.Live()?.SetCostumeSeq(entry, rigCombine, removeUnseenMesh);

    public void Choose(Slot slot, int index)
    {
        slot.CurrentIndex = index;
        Changed();
    }

    /// <summary>Steps one item on or back, with "none" between the last and the first.</summary>
    public void Step(Slot slot, int direction)
    {
        var choices = slot.Items.Count + 1;
        Choose(slot, (slot.CurrentIndex + 1 + direction + choices) % choices - 1);
    }

    public void SetDye(Slot slot, ushort dye)
    {
        slot.Dye = dye;
        Changed();
    }

    public void Empty(Slot slot)
    {
        slot.Dye = 0;
        Choose(slot, -1);
    }

    /// <summary>Takes everything off, and returns to the default voice.</summary>
    public void ResetCostume()
    {
        foreach (var slot in Slots) (slot.CurrentIndex, slot.Dye) = (-1, 0);
        Renewed(DefaultVoice);
    }

    /// <summary>Draws a random costume: always with an item on the head and the body, and sometimes with others and with dyes.</summary>
    public void RandomiseCostume()
    {
        foreach (var slot in Slots)
        {
            var worn = slot.Items.Count > 0 && (slot.Kind is CostumeSlot.Head or CostumeSlot.Top || dice.Chance(0.55f));
            slot.CurrentIndex = worn ? dice.Range(0, slot.Items.Count) : -1;
            slot.Dye = (ushort)(worn && dice.Chance(0.5f) ? 1 + dice.Range(0, CostumeSaveEntry.Dyes) : 0);
        }
        Renewed(Voices > 0 ? (Actor.Voice)dice.Range(0, Voices) : DefaultVoice);
    }

    void Renewed(Actor.Voice spoken)
    {
        Voice = spoken;
        Changed();
        Bubble.Live()?.TriggerSpeechBubble();
    }

    void Changed()
    {
        Wear(ToEntry());
        OnItemChange?.Invoke();
    }
}
