/*
 * Adds up the squared sound samples of nine rattling pieces and of one, and compares the two sums.
 * Nine unrelated sounds of equal strength would have about nine times the power of one, so the
 * limit of three requires damping.
 */
using KZ.Content;

namespace Tests.content.kit;

public sealed class RattlingTests : GameTest
{
    [Fact]
    public void Nine_pieces_that_rattle_together_are_hardly_louder_than_one()
    {
        new GameObject("Ear").Add<AudioListener>();
        // The saved volumes fade in first.
        Seconds(3);
        Assert.InRange(PowerOf(9) / PowerOf(1), 0.3, 3);

        static double PowerOf(int pieces)
        {
            for (var i = 0; i < pieces; i++) new GameObject("Piece").Add<Rattling>(static rattling => rattling.Clatter = Clatter.Tin);
            var power = 0.0;
            for (var step = 0; step < 100 * Stage.WarningSeconds; step++)
            {
                Steps(1);
                foreach (var sample in Sound.LastFrame) power += sample * sample;
            }
            return power;
        }
    }
}
