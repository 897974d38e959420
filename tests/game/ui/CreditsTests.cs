/*
 * Lets the credits roll in a canvas built by hand and times what happens. Roll fills in the
 * component's fields while it is being added, with two text blocks that take turns showing
 * sections of the text. The tests then watch positions, texts and colours frame by frame through
 * Until, whose result is the seconds that passed.
 */
using KZ.Core;
using KZ.UI;

namespace Tests.game.ui;

public sealed class CreditsTests : GameTest
{
    static DisplayCredits Roll(int lines, Action<DisplayCredits>? more = null)
    {
        var canvas = MenuKit.Canvas("Credits", 0);
        return canvas.GameObject.Add<DisplayCredits>(roll =>
        {
            // Numbered lines make each section's text unique, which the gathering of sections
            // relies on.
            roll.textFile = new TextAsset(string.Join(Environment.NewLine, Enumerable.Range(1, lines)));
            (roll.textFieldText, roll.scrollSpeed) = ([Block(), Block()], 2000);
            more?.Invoke(roll);
        });

        Label Block()
        {
            var block = MenuKit.Label(canvas, "", 40, Align.Top);
            // The pivot is at the top, so a block's local Y is its upper edge and its text hangs
            // down from there.
            block.Area!.Pin(new Vector2(0.5f), new Vector2(0.5f, 1), Vector2.Zero, new Vector2(600, 4000));
            return block;
        }
    }

    [Fact]
    public void A_long_text_passes_in_order_without_overlap_and_only_then_completes()
    {
        var roll = Roll(120);
        var completed = false;
        roll.OnCompelete.Add(() => completed = true);
        List<string> sections = [];
        Until(() =>
        {
            // Adds a text the first time it is seen and leaves out empty blocks, so the list keeps
            // the order of appearance.
            sections.AddRange([.. roll.textFieldText.Select(static block => block!.Text).Except([.. sections, ""])]);
            Label[] blocks = [.. roll.textFieldText.OrderBy(static block => block!.Transform.LocalPosition.Y)!];
            // The upper block's lower edge minus the lower one's top: about one line of size 40
            // may overlap.
            Assert.InRange(blocks[1].Transform.LocalPosition.Y - blocks[1].TextBounds.Height - blocks[0].Transform.LocalPosition.Y, -41,
                2000);
            return completed;
        });
        Assert.Equal([50, 50, 20],
            sections.Select(static text => text.Split(Environment.NewLine, StringSplitOptions.RemoveEmptyEntries).Length));
        Assert.Equal(roll.textFile!.Text, string.Concat(sections));
        Assert.All(roll.textFieldText, block => Assert.True(block!.Transform.LocalPosition.Y - block.TextBounds.Height > roll._screenTop));
    }

    [Fact]
    public void The_first_slide_stays_twice_as_long_and_is_swapped_under_the_fader()
    {
        Texture[] slides = [new(1, 1), new(1, 1)];
        var roll = Roll(1, roll =>
        {
            roll.forgrounds = slides;
            roll.colours = [Colour.White];
            roll.showTime = 5;
            (roll.forground, roll.fader) = (Sheet(), Sheet());

            Image Sheet() => MenuKit.Area("Sheet", roll.Transform).GameObject.Add<Image>();
        });
        // Twice the showTime of 5 plus 4 s of fading is 14. After the swap the fader takes 4 s to
        // clear, then 5 + 4 = 9 s pass until the next swap.
        Assert.Equal(14, Until(() => roll.forground!.Texture == slides[1]), 0.2);
        Assert.Equal(1, roll.fader!.Colour.A);
        Assert.Equal(4, Until(() => roll.fader.Colour.A == 0), 0.1);
        Assert.Equal(9, Until(() => roll.forground!.Texture == slides[0]), 0.2);
    }
}
