namespace KZ.Core.Loading;

/// <summary>The places of a <see cref="Hint"/>'s texts and pictures in its layout.</summary>
public sealed class LoadScreenLayoutManager : Component
{
    public sealed record ImageCarrier(LayoutSize sizer, Image image);

    public TextBinding[] textFields = [];
    public ImageCarrier[] imageFields = [];

    /// <summary>The label beside each of the text fields.</summary>
    public Label?[] textMeshes { get; private set; } = [];

    protected override void OnStarted() => textMeshes = Array.ConvertAll(textFields, static text => text.Get<Label>());
}
