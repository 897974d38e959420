/*
 * Gives AlphaTweener the colour of an Image that OnStarted looks up once.
 */
namespace KZ.View.Utils;

/// <summary>Fades the image on its object.</summary>
public sealed class ImageAlphaTweener : AlphaTweener
{
    Image? _Image;

    protected override Colour Colour
    {
        // Without an image, reads give the default colour and writes are dropped.
        get => _Image != null ? _Image.Colour : default;
        set
        {
            if (_Image != null) _Image.Colour = value;
        }
    }

    protected override void OnStarted() => _Image = Get<Image>();
}
