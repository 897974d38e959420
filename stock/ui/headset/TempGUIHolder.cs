/*
 * SetScore writes to an existing label, so index must lie within ScoreBlobs.
 */
namespace KZ.VRGUI;

/// <summary>A row of scores.</summary>
public sealed class TempGUIHolder : Component
{
    public Label[] ScoreBlobs = [];

    public void SetScore(int index, int score) => ScoreBlobs[index].Text = $"{score}";
}
