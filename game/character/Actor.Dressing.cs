namespace Voriz;

// What a bruiser looks like.
partial class Actor
{
    Colour _primaryColor = new(0.6f, 0.6f, 0.6f), _costumeColor = new(0.4f, 0.4f, 0.4f);

    /// <summary>The player's colour.</summary>
    public Colour primaryColor
    {
        get => _primaryColor;
        set
        {
            _primaryColor = value;
            bodyHandeler.SetSkinColor(value);
            OnPrimaryColorSet?.Invoke(value);
        }
    }

    /// <summary>The tint of the costume.</summary>
    public Colour CostumeColor
    {
        get => _costumeColor;
        set
        {
            _costumeColor = value;
            OnCostumeColorChanged?.Invoke(value);
        }
    }

    /// <summary>Whether the bruiser is to be seen; one that is not lives on quietly.</summary>
    public bool DrawBruiser { get; set; } = true;

    IEnumerator<Wait> FirstDress()
    {
        yield break;
    }

    void StopListening() { }
}
