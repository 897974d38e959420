/*
 * Enters eight players, gives each a colour pair from the colour table, and then starts the stage.
 */
using KZ.Content;
using KZ.Data;
using KZ.Tour;

namespace KZ.Show;

/// <summary>The brawl with the last plain colour and the seven special skins.</summary>
public sealed class SkinsBrawl : Brawl
{
    public override string Name => "brawl-skins";
    public override string Shows => "eight pilots, seven of them in special skins";

    protected override void Launch(string stage)
    {
        Pilots.TakeOver();
        for (var player = 0; player < 8; player++)
        {
            // Indices run from 11 for player 0 to 18 for player 7; the third value of the entry is
            // dropped.
            var record = LocalGame.Enter(player);
            (record.PrimaryColor, record.CostumeColor, _) = ColorCacheHandler.GetColourAtIndex(11 + player);
        }
        LocalGame.Start(stage);
    }
}
