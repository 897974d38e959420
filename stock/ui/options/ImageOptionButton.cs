namespace KZ.UI;

/// <summary>Chooses among pictures whose keys are a prefix and a number. It wraps at both ends.</summary>
public sealed class ImageOptionButton : ButtonOptionHandler<int>
{
    public LocalizeTextureWithAspectRatioEvent? _image;
    public string _codeStart = "";
    public readonly Bindable onChange = new();

    public override void UpdateValueField()
    {
        if (_image != null) _image.SetAssetEntryKey(FormattableString.Invariant($"{_codeStart}{currentValue}"));
        onChange.Raise();
    }

    public override void DecrementValue() => SetValue(currentValue > minimumValue ? currentValue - 1 : maximumValue);
    public override void IncrementValue() => SetValue(currentValue < maximumValue ? currentValue + 1 : minimumValue);
}
