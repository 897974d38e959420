/*
 * Collects the bodies named "Walkway" when a round begins and, on each step, reports the joke if
 * one of them has sunk more than 3 below Billboard.Level.
 */
using KZ.Content;

namespace KZ.Tour;

/// <summary>The billboard's joke: a section of a walkway comes down.</summary>
sealed class BillboardFalls() : StageCount(Billboard.Key, "a section falls")
{
    List<Body> sections = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        sections = Find.All<Body>().FindAll(static body => body.Name == "Walkway");
    }

    public override void Step(Line line)
    {
        if (sections.Exists(static section => section != null && section.Position.Y < Billboard.Level - 3)) Happened();
    }
}
