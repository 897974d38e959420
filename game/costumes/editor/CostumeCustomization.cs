namespace Costumes;

/// <summary>Which item is chosen in each slot of a costume.</summary>
public sealed class CostumeCustomization : Component
{
    public delegate void ItemChanged();

    public sealed class Slot
    {
        /// <summary>-1 for no item.</summary>
        public int CurrentIndex { get; internal set; } = -1;
    }

    public readonly List<Slot> Slots = [];

    public event ItemChanged? OnItemChange;

    public void Choose(Slot slot, int index)
    {
        slot.CurrentIndex = index;
        OnItemChange?.Invoke();
    }
}
