/*
 * Keeps the ordered list under one key and changes it by index. NetModel.Execute calls Apply
 * first, sends the change to clients if it propagates, then calls Notify; when Apply returns
 * false, neither follows. Code that edits Items directly raises no event.
 */
using Skein.Objects;

namespace Skein.Model;

/// <summary>The changes of a collection.</summary>
public enum Operation { INSERT = 0, UPDATE = 1, REMOVE = 2 }

/// <summary>The list under one key, and its subscribers.</summary>
sealed class NetModelCollection<T> where T : NetObject
{
    public event Action<T>? OnItemAdded, OnItemUpdated, OnItemRemoved;

    public List<T> Items { get; } = [];

    /// <summary>Changes the list; false, with a line in the log, when the index or operation is invalid.</summary>
    public bool Apply(int index, Operation operation, T item)
    {
        // An insert may also append, so its last index is Count itself: with 3 items it accepts 0
        // to 3, while update and remove accept 0 to 2. In an empty list only an insert at 0 fits.
        var last = operation == Operation.INSERT ? Items.Count : Items.Count - 1;
        var fits = index >= 0 && index <= last;
        switch (operation)
        {
            case Operation.INSERT when fits:
                Items.Insert(index, item);
                return true;
            case Operation.UPDATE when fits:
                Items[index] = item;
                return true;
            case Operation.REMOVE when fits:
                Items.RemoveAt(index);
                return true;
            // The guarded cases above take the fitting indexes, so from here on nothing is
            // changed.
            case Operation.INSERT:
                Log.Error($"[NetModelCollection] Cannot insert item at {index} in List<{typeof(T)}> (count: {Items.Count})");
                return false;
            case Operation.UPDATE:
                Log.Error($"[NetModelCollection] Cannot update item at {index}, not in List<{typeof(T)}> (count: {Items.Count})");
                return false;
            case Operation.REMOVE:
                Log.Error($"[NetModelCollection] Cannot remove item at {index} in List<{typeof(T)}> (count: {Items.Count})");
                return false;
            default:
                Log.Error($"[NetModelCollection] Operation not recognised: {(int)operation}");
                return false;
        }
    }

    /// <summary>
    /// The last arm means REMOVE, because Execute gets here only after Apply has accepted the
    /// operation.
    /// </summary>
    public void Notify(Operation operation, T item)
    {
        var handlers = operation switch
        {
            Operation.INSERT => OnItemAdded,
            Operation.UPDATE => OnItemUpdated,
            _ => OnItemRemoved,
        };
        SafeCall.Raise(handlers, item);
    }

    public override string ToString() => "\n" + string.Concat(Items.Select(static item => $"          {item}\n"));
}
