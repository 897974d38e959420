namespace Toybox;

/// <summary>Keeps a label at the text of a key, in whatever language is selected. An unknown key shows itself.</summary>
public class TextBinding : Component
{
    /// <summary>The label; the one on the same object unless set.</summary>
    public Label? Label { get; set; }

    /// <summary>The table of the key.</summary>
    public string Table { get; set; } = Languages.Texts;

    /// <summary>Which text is shown.</summary>
    public string Key
    {
        get;
        set
        {
            field = value ?? "";
            Refresh();
        }
    } = "";

    /// <summary>What the placeholders show.</summary>
    public object?[] Values
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = [];

    /// <summary>Shows the text anew. A text that does not fit its values is shown with its placeholders.</summary>
    public void Refresh()
    {
        if (GameObject is null || !ActiveAndEnabled) return;
        var label = Label != null ? Label : Get<Label>();
        if (label == null || Key == "") return;
        var text = Languages.GetTable(Table).Find(Key) ?? Key;
        try
        {
            text = TextFormat.Fill(text, Values);
        }
        catch (TextFormatException error)
        {
            Log.Warning(error.Message, this);
        }
        label.Text = text;
    }

    protected override void OnEnabled()
    {
        Languages.Changed += Follow;
        Languages.EntryAdded += FollowEntry;
        Refresh();
    }

    protected override void OnDisabled()
    {
        Languages.Changed -= Follow;
        Languages.EntryAdded -= FollowEntry;
    }

    void Follow(Locale locale) => Refresh();

    void FollowEntry(LocaleTable table)
    {
        if (table.Name == Table) Refresh();
    }
}
