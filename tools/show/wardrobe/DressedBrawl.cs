/*
 * Enters one local player for each name in Worn, swaps in that preset's costume, and only then
 * starts the stage.
 */
using Costumes;
using KZ.Content;
using KZ.Networking.Objects;
using KZ.Tour;

namespace KZ.Show;

/// <summary>The brawl with everybody dressed, half of them in hats.</summary>
public sealed class DressedBrawl : Brawl
{
    /// <summary>
    /// The index is the player's number, so LION goes to player 0, and the length sets how many
    /// enter.
    /// </summary>
    public static readonly string[] Worn = ["LION", "Pirate", "ELEPHANT", "WIZARD", "SHARK", "KING", "GIRAFFE", "FOOD PRODUCTION 1"];

    public override string Name => "brawl-dressed";
    public override string Shows => "eight pilots in costumes, whose hats fly";

    protected override void Launch(string stage)
    {
        Pilots.TakeOver();
        foreach (var (player, preset) in Worn.Index())
        {
            var record = LocalGame.Enter(player);
            var costume = CostumePool.I!.m_CostumePresetDatabase!.GetCostumeByPresetName(preset)!;
            // The right side still reads the old costume, which carries over the voice that the
            // new one would lack.
            record.Costume = new NetCostume(costume) { Voice = record.Costume.Voice };
        }
        LocalGame.Start(stage);
    }
}
