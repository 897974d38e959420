using KZ.UI.Menu;

namespace KZ.UI;

/// <summary>Links the controls below its object for navigation, row by row and wrapping round, whenever the object is activated.</summary>
/// <remarks>
/// The controls of a <see cref="Row"/> form one row. Controls with explicit links, or without navigation, are left alone.
/// </remarks>
public sealed class RowLinks : Component
{
    readonly HashSet<Control> linked = [];

    /// <summary>Updates the links after controls have been added or removed.</summary>
    public void Link()
    {
        linked.RemoveWhere(static control => control == null);
        var rows = new List<List<Control>>();
        Collect(Transform, rows, null);
        rows.RemoveAll(static row => row.Count == 0);
        for (var r = 0; r < rows.Count; r++)
        {
            var row = rows[r];
            for (var c = 0; c < row.Count; c++)
            {
                // A control with a value uses left and right itself.
                var sideways = row.Count > 1 && row[c].GetType() != typeof(StepControl);
                row[c].Navigation = new Navigation(NavigationMode.Explicit,
                    Left: sideways ? row[(c + row.Count - 1) % row.Count] : null,
                    Right: sideways ? row[(c + 1) % row.Count] : null,
                    Up: Facing(r + rows.Count - 1, r, c),
                    Down: Facing(r + 1, r, c));
                linked.Add(row[c]);
            }
        }
        if (rows.Count > 0 && Get<BaseMenuScreen>() is { } page && page.defaultSelection == null) page.defaultSelection = rows[0][0];

        // The control of another row at the same relative position.
        Control? Facing(int other, int own, int column)
        {
            var row = rows[other % rows.Count];
            return rows.Count == 1 ? null : row[rows[own].Count == 1 ? 0 : (int)((column + 0.5f) / rows[own].Count * row.Count)];
        }
    }

    protected override void OnEnabled() => Link();

    void Collect(Transform at, List<List<Control>> rows, List<Control>? row)
    {
        var thing = at.GameObject;
        if (at != Transform && thing.Get<RowLinks>() != null) return;
        if (thing.Get<Control>() is { } control)
        {
            if (control.Navigation.Mode != NavigationMode.Automatic && !linked.Contains(control)) return;
            if (row is null) rows.Add([control]);
            else row.Add(control);
            return;
        }
        if (thing.Get<Column>() != null) row = null;
        else if (row is null && thing.Get<Row>() != null) rows.Add(row = []);
        for (var i = 0; i < at.ChildCount; i++) Collect(at.GetChild(i), rows, row);
    }
}
