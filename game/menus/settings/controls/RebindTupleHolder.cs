/*
 * Addresses the rows of the bindings list by index, so that RebindScreen can clear or fill a row
 * with SetTuple and then mark it with Warn.
 */
namespace KZ.UI;

/// <summary>The rows of the list of bindings.</summary>
public sealed class RebindTupleHolder : Component
{
    public RebindTuple[] TupleEntries = [];

    public void SetTuple(int index, string action, string controller, string keyboard, string mouse, RebindScreen.InputBindAction? callback)
    {
        if (TupleEntries.ElementAtOrDefault(index) is { } row) row.Set(action, controller, keyboard, mouse, callback);
        else LogLV.LogFormatE("[UI] [INPUT] Input id spillover! Id {0} is not applicable", index);
    }

    /// <summary>
    /// An index without a row is passed over silently, because SetTuple has already logged it.
    /// </summary>
    public void Warn(int index, bool unbound) => TupleEntries.ElementAtOrDefault(index)?.WarningMark.Live()?.SetActive(unbound);
}
