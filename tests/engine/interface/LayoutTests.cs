/*
 * Checks the sizes and places that rows, columns, fitters, anchors and canvas scaling give to
 * rectangles. Most tests build a small tree with Box and Wish below a fresh Page, change one thing
 * and compare numbers worked out by hand. Layout groups need Layout.Settle, Layout.Rebuild or a
 * frame before they are measured, while anchored sizes are read straight after the change. The y
 * axis points up, and the page measures 1280 by 720 unless a test sets another window.
 */
namespace Tests.engine.@interface;

public sealed class LayoutTests : InterfaceTest
{
    static RectArea Box(Transform parent, float width, float height, string name = "Box")
    {
        var area = RectArea.Create(name, parent);
        area.Size = new Vector2(width, height);
        return area;
    }

    /// <summary>
    /// The wished sizes differ from the 10 by 10 of the box, so a result of 10 would show that a
    /// layout ignored them.
    /// </summary>
    static RectArea Wish(Transform parent, float least, float wanted, float spare = 0)
    {
        var area = Box(parent, 10, 10);
        area.GameObject.Add<LayoutSize>(size =>
        {
            size.MinimumWidth = least;
            size.PreferredWidth = wanted;
            size.FlexibleWidth = spare;
            size.PreferredHeight = 20;
        });
        return area;
    }

    /// <summary>Left edges and widths of the children, from the left edge of the parent.</summary>
    static string Across(RectArea area)
    {
        // Wishes turn into positions only when the layout settles, so this has to come before the
        // children are read.
        Layout.Settle();
        return string.Join(' ', Enumerable.Range(0, area.ChildCount).Select(i => (RectArea)area.GetChild(i)).Where(static child => child.GameObject.Active)
            .Select(child => FormattableString.Invariant($"{child.LocalPosition.X + child.Rect.X - area.Rect.X:0.#}+{child.Size.X:0.#}")));
    }

    /// <summary>
    /// Padding and two gaps take 40. Of 1000 that leaves 960; the children want 300, and the
    /// remaining 660 go to the one with spare 1, or 220 to each when the row expands. At 340 the
    /// wishes fit exactly, and at 190 the 150 left are just the minimum widths 50 + 100 + 0.
    /// </summary>
    [Theory]
    [InlineData(1000, false, "10+100 120+200 330+660")]
    [InlineData(1000, true, "10+320 340+420 770+220")]
    [InlineData(340, false, "10+100 120+200 330+0")]
    [InlineData(190, false, "10+50 70+100 180+0")]
    public void A_row_divides_its_width_among_its_children(float width, bool expand, string expected)
    {
        var row = Box(Page(), width, 100);
        row.GameObject.Add<Row>(line =>
        {
            line.Padding = new Padding(10);
            line.Spacing = 10;
            line.ExpandWidth = expand;
        });
        Wish(row, 50, 100);
        Wish(row, 100, 200);
        // An expanding row has to share out its rest without help from a flexible child, so the
        // spare is 0 in that case.
        Wish(row, 0, 0, expand ? 0 : 1);
        Assert.Equal(expected, Across(row));
    }

    [Fact]
    public void Children_stay_at_their_anchors_when_only_the_parents_pivot_changes()
    {
        var parent = RectArea.Create("Parent");
        var child = RectArea.Create("Child", parent).Pin(Vector2.Zero, Vector2.Zero, new Vector2(10), new Vector2(20));
        parent.Pivot = Vector2.Zero;
        // Local positions count from the parent's pivot. With the pivot in the lower left corner,
        // where the child is anchored, the local position equals the anchored one.
        Assert.Equal(new Vector3(10, 10, 0), child.LocalPosition);
    }

    [Fact]
    public void A_layout_drops_destroyed_and_inactive_children_at_once()
    {
        var column = Box(Page(), 300, 10);
        column.GameObject.Add<Column>().Spacing = 10;
        column.GameObject.Add<FitContent>().Height = true;
        var rows = Enumerable.Range(0, 4).Select(_ => Wish(column, 0, 50)).ToArray();
        Layout.Settle();
        // Four rows of 20 and three gaps of 10 make 110; the two rows that remain later make 20 +
        // 10 + 20 = 50.
        Assert.Equal(110, column.Size.Y);
        rows[0].GameObject.Destroy();
        rows[1].GameObject.SetActive(false);
        // No frame runs between Destroy and this call, so the rebuild itself must already leave
        // the destroyed row out.
        Layout.Rebuild(column);
        Assert.Equal(50, column.Size.Y);
        rows[3].Index = 0;
        Layout.Settle();
        // The last row has become the first child, and the first child of a column lies highest.
        Assert.True(rows[3].AnchoredPosition.Y > rows[2].AnchoredPosition.Y);
    }

    [Fact]
    public void A_fitted_panel_resizes_with_its_text()
    {
        var panel = Box(Page(), 400, 10);
        panel.GameObject.Add<Column>(column => column.ExpandWidth = true);
        panel.GameObject.Add<FitContent>().Height = true;
        var inner = Box(panel, 10, 10);
        inner.GameObject.Add<Row>(row => row.ExpandWidth = true);
        var label = Box(inner, 10, 10).GameObject.Add<Label>();
        label.Text = "Toys";
        Frames(1);
        // Height of the panel with one line of text, the measure for the checks below. Widths pass
        // down from panel to label and heights back up, through two nested layouts within one
        // frame.
        var line = panel.Size.Y;
        label.Text = "Toys that run, climb, punch, grab and throw each other";
        Frames(1);
        Assert.Equal(line * 3, panel.Size.Y, 0.1f);
        panel.Size = new Vector2(1200, panel.Size.Y);
        Frames(1);
        Assert.Equal(line, panel.Size.Y, 0.1f);
    }

    [Fact]
    public void A_rectangle_follows_its_anchors()
    {
        var page = Page();
        var parent = Box(page, 400, 200);
        // The margins are left, bottom, right and top: 400 - 10 - 30 = 360 wide and 200 - 20 - 40
        // = 140 high. The far offsets are negative because they count from the upper right anchor.
        var child = RectArea.Create("Child", parent).Stretch(10, 20, 30, 40);
        Assert.Equal((new Vector2(360, 140), new Vector2(10, 20), new Vector2(-30, -40)), (child.Size, child.OffsetMin, child.OffsetMax));
        parent.Size = new Vector2(500, 300);
        Assert.Equal(new Vector2(460, 240), child.Size);
        // Moving the left edge from 10 to 60 takes 50 from the width and leaves the right edge
        // alone.
        child.OffsetMin = new Vector2(60, 20);
        Assert.Equal((new Vector2(410, 240), new Vector2(-30, -40)), (child.Size, child.OffsetMax));

        // Another parent, with and without the place on the screen.
        var corner = Box(page, 100, 100).Pin(Vector2.One, Vector2.One, new Vector2(-30, -30), new Vector2(100));
        Span<Vector3> corners = stackalloc Vector3[4];
        corner.GetWorldCorners(corners);
        // The upper right corner lies 30 inside the page, at 1250 and 690; less the size of 100
        // this gives the lower left corner.
        Assert.Equal(new Vector3(1150, 590, 0), corners[0]);
        corner.SetParent(parent);
        corner.GetWorldCorners(corners);
        Assert.Equal(new Vector3(1150, 590, 0), corners[0]);
        corner.SetParent(page);
        corner.AnchoredPosition = new Vector2(-30, -30);
        corner.SetParent(parent, keepWorld: false);
        Assert.Equal(new Vector2(-30, -30), corner.AnchoredPosition);

        Assert.True(corner.ScreenToLocal(new Vector2(640, 360), null, out _));
        // A height scaled to 0 flattens the rectangle to a line, so no point on the screen can be
        // turned back into a local one.
        corner.LocalScale = new Vector3(1, 0, 1);
        Assert.False(corner.ScreenToLocal(new Vector2(640, 360), null, out _));
    }

    /// <summary>
    /// The numbers fit a design size of 1920 by 1080. Expand divides by the smaller ratio: 1280 /
    /// 1920 = 0.667 is below 960 / 1080 = 0.889, which gives 1920 by 1440. The Match rows divide by
    /// 1.1547 times the smaller ratio, so 3840 by 1080 gets no larger scale than 2560 by 1080.
    /// Fractions are cut off before comparing.
    /// </summary>
    [Theory]
    [InlineData(2560, 1080, ScaleMode.Match, 2217, 935)]
    [InlineData(3840, 1080, ScaleMode.Match, 3325, 935)]
    [InlineData(960, 1080, ScaleMode.Match, 1662, 1870)]
    [InlineData(2560, 1080, ScaleMode.Expand, 2560, 1080)]
    [InlineData(1280, 960, ScaleMode.Expand, 1920, 1440)]
    public void A_canvas_scaler_sizes_the_canvas_for_any_screen(int width, int height, ScaleMode mode, int unitsWide, int unitsHigh)
    {
        Window.Set(width, height, false);
        var page = Page();
        page.GameObject.Add<CanvasScaler>().Mode = mode;
        Frames(1);
        Assert.Equal(new Vector2(unitsWide, unitsHigh), new Vector2((int)page.Size.X, (int)page.Size.Y));
    }

    /// <summary>
    /// With ratio 2 the box of 100 by 40 keeps its width (100 by 50) or its height (80 by 40). In a
    /// parent of 400 by 300 the largest fit is 400 by 200, and covering it takes 600 by 300.
    /// </summary>
    [Theory]
    [InlineData(AspectMode.WidthSetsHeight, 100, 50)]
    [InlineData(AspectMode.HeightSetsWidth, 80, 40)]
    [InlineData(AspectMode.FitInParent, 400, 200)]
    [InlineData(AspectMode.CoverParent, 600, 300)]
    public void An_aspect_fitter_keeps_the_ratio_in_every_mode(AspectMode mode, float width, float height)
    {
        var parent = Box(Page(), 400, 300);
        var area = Box(parent, 100, 40);
        area.GameObject.Add<KeepAspect>(aspect => (aspect.Mode, aspect.Ratio) = (mode, 2));
        Assert.Equal(new Vector2(width, height), area.Size);
        parent.Size *= 2;
        // The comparison relies on the order of the enum: FitInParent and CoverParent follow the
        // parent, the modes before them do not.
        if (mode >= AspectMode.FitInParent) Assert.Equal(new Vector2(width, height) * 2, area.Size);
    }

    [Fact]
    public void A_copied_menu_links_to_its_own_controls()
    {
        var page = Page();
        var menu = Box(page, 400, 400, "Menu");
        var upper = Place<Button>(menu, "Upper", 0, 200);
        var lower = Place<Button>(menu, "Lower", 0, 100);
        // Both links point from one child to its sibling, so the copy has to lead them to the
        // sibling's twin instead of back into the first menu.
        upper.Navigation = new Navigation(NavigationMode.Explicit, Down: lower);
        upper.Target = lower.Get<Image>();
        upper.Area!.Stretch(5, 5, 5, 5);
        var copy = menu.GameObject.Copy();
        var twin = copy.Transform.Find("Upper")!.Get<Button>()!;
        var other = copy.Transform.Find("Lower")!;
        Assert.Same(other.Get<Button>(), twin.Navigation.Down);
        Assert.Same(other.Get<Image>(), twin.Target);
        Assert.Equal((upper.Area.Size, upper.Area.AnchoredPosition), (twin.Area!.Size, twin.Area.AnchoredPosition));
    }
}
