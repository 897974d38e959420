namespace Toybox;

/// <summary>Shows the text of a key in a label, in the selected language. An unknown key is shown itself.</summary>
public class TextBinding : LanguageBinding
{
    /// <summary>The label; the one on the same object unless set.</summary>
    public Label? Label { get; set; }

    /// <summary>The values for the placeholders. A text that does not fit them is shown with its placeholders.</summary>
    public object?[] Values
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = [];

    private protected override void Show(string? entry)
    {
        var label = Label != null ? Label : Get<Label>();
        if (label == null) return;
        var text = entry ?? Languages.ReportMissing(Key);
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
}
