namespace KZ.Content;

/// <summary>Builds a <see cref="Content.Belt"/>.</summary>
public static class Belts
{
    const float Thick = 0.5f, ChevronsApart = 1.2f, ChevronDepth = 0.4f;

    /// <summary>
    /// Builds a belt with chevrons that show its direction and speed. Paths avoid it, and riders are not held in place on it.
    /// </summary>
    /// <param name="from">The middle of the upper end where things get on; they leave at <paramref name="to"/>.</param>
    public static Belt Belt(this Site site, string name, Vector3 from, Vector3 to, float width)
    {
        var length = Vector3.Distance(from, to);
        var band = site.Ramp(name, from, to, width, Stuff.Rubber.Dyed(Dyes.Navy.Toned(0.8f)) with { Bevel = 0.02f }, Thick)
            .Kinematic(synced: false).Walkable(NavArea.Avoided).Ungrabbable().With<ConvayorBelt>();
        var belt = band.Add<Belt>(made => made.Sound = band.LoopedSound("belt-loop", 0.06f));
        site.VisualOnly(() =>
        {
            var count = (int)MathF.Ceiling(length / ChevronsApart);
            var half = width * 0.36f;
            var run = 0f;
            Vector2[] outline = [new(-half, -ChevronDepth), new(0, 0.15f), new(half, -ChevronDepth), new(half, -0.15f), new(0, ChevronDepth),
                new(-half, -0.15f)];
            var chevrons = band.Row(count, default, default, (_, _) => band.Extrusion("Chevron", default, outline, 0.02f,
                Stuff.Plastic.Dyed(Dyes.Butter).Glowing(0.25f)).Turned(90, 0, 0).Shadowless().Unmerged().Transform);
            band.Animated((_, _) =>
            {
                run = (run + belt.Speed * Clock.Delta + length) % length;
                for (var i = 0; i < count; i++)
                {
                    // Near the ends a chevron shrinks, as if it went round the roller.
                    var z = (run + i * length / count) % length - length / 2;
                    chevrons[i].LocalPosition = new(0, Thick / 2, z);
                    chevrons[i].LocalScale = new(1, Math.Clamp((length / 2 - MathF.Abs(z)) / ChevronDepth, 0.001f, 1), 1);
                }
            });
        });
        return belt;
    }
}
