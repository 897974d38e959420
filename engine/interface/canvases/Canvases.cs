using System.Runtime.InteropServices;

namespace Toybox;

/// <summary>A graphic under a pointer.</summary>
/// <param name="Distance">The distance from the camera, for canvases in the world.</param>
public readonly record struct Hit(GameObject Object, Graphic Graphic, Canvas Canvas, Vector2 Screen, float Distance);

/// <summary>Updates and draws all canvases, and finds what lies under a point. Without changes that costs next to nothing.</summary>
static class Canvases
{
    static readonly List<CanvasLayer> Layers = [];
    static readonly Stack<CanvasLayer> Spare = new();
    static readonly List<RectArea> Areas = [];
    static readonly List<ClipRegion> Regions = [];
    [KeptOnReset("empty between drawings")] static readonly Pen Pen = new();

    static long arrangedIn = -1;
    static int arrangedMoves;
    static Vector2 arrangedFor;

    /// <summary>How often graphics have been redrawn, for measurements.</summary>
    internal static long Drawn { get; private set; }

    /// <summary>Updates everything for the picture of this frame.</summary>
    public static void Update()
    {
        Languages.Begin();
        Graphic.UpdateFades();
        Arrange();
        if (!Application.CanDraw) return;
        if (CanvasChanges.Shapes || CanvasChanges.Places)
        {
            CanvasChanges.Places = false;
            // When the glyph pages overflow meanwhile, texts that were drawn before need another round.
            for (var round = 0; round < 3; round++)
            {
                CanvasChanges.Shapes = false;
                var pages = GlyphPages.Generation;
                foreach (var layer in Layers) layer.Update(Pen);
                Drawn++;
                if (pages == GlyphPages.Generation) break;
            }
        }
        var order = 0;
        foreach (var layer in Layers) order = layer.Show(order);
    }

    /// <summary>Updates sizes, order and positions, so that hit tests and corners are right.</summary>
    public static void Arrange()
    {
        // Components that hear of a new size may enable or disable canvases.
        for (var i = 0; i < Canvas.Live.Count; i++)
        {
            var canvas = Canvas.Live[i];
            if (!canvas.IsRoot) continue;
            var scale = canvas.Scale;
            canvas.FitToScreen();
            if (scale != canvas.Scale) CanvasChanges.Shapes = true;
        }
        Layout.Settle();
        if (CanvasChanges.Order) Collect();
        if (CanvasChanges.Places) FollowMoves();
        arrangedIn = Clock.Frame;
        arrangedMoves = CanvasChanges.Moves;
        arrangedFor = ScreenArea.Size;
    }

    static void FollowMoves()
    {
        // Parents come before their children, so one matrix product for each area is enough.
        foreach (var area in Areas)
        {
            if (!area.PlaceStale) continue;
            area.PlaceStale = false;
            // A transform reports its next move only when its pose has been read since the last one.
            _ = area.WorldMatrix;
            if (area.Get<Canvas>() is { } canvas && ReferenceEquals(canvas.Root, canvas)) continue;
            var matrix = area.LocalMatrix;
            var above = area.Parent;
            for (; above is not null and not RectArea; above = above.Parent) matrix *= above.LocalMatrix;
            area.ToCanvas = above is RectArea parent ? matrix * parent.ToCanvas : matrix;
        }
        foreach (var region in Regions) region.Update();
        if (!Application.CanDraw) CanvasChanges.Places = false;
    }

    /// <summary>Adds all graphics under a point of the screen, the topmost first.</summary>
    /// <param name="onlyFirst">Allows leaving out what lies below the topmost one.</param>
    public static void FindHits(Vector2 screen, List<Hit> into, bool onlyFirst = false)
    {
        if (DeveloperGui.TakesPointer) return;
        // Up to ten fingers ask in one frame, and mostly nothing has changed since the last picture.
        Layout.Settle();
        if (arrangedIn < Clock.Frame - 1 || arrangedFor != ScreenArea.Size || CanvasChanges.Order || CanvasChanges.Moves != arrangedMoves) Arrange();
        for (var i = Layers.Count - 1; i >= 0; i--)
        {
            var layer = Layers[i];
            if (layer.Graphics.Count == 0 || layer.Canvas.Get<HitTester>() is not { ActiveAndEnabled: true }) continue;
            var eye = layer.Canvas.Eye;
            var root = layer.Root.Area!;
            if (!root.ScreenToLocal(screen, eye, out var point)) continue;
            var distance = eye is null ? 0 : Vector3.Distance(eye.Transform.DrawnPosition, root.PointToWorld(new Vector3(point, 0)));
            var first = into.Count;
            for (var j = layer.Graphics.Count - 1; j >= 0; j--)
            {
                var graphic = layer.Graphics[j];
                if (graphic == null || !graphic.TakesHits || !Open(graphic.Group) || graphic.Clip is { } clip && !clip.Contains(point)) continue;
                if (!ToLocal(graphic.Area!.ToCanvas, point, out var local) || !graphic.Hit(local)) continue;
                into.Add(new Hit(graphic.GameObject, graphic, layer.Canvas, screen, distance));
                if (onlyFirst && layer.Root.Mode != CanvasMode.World) return;
            }
            if (layer.Root.Mode == CanvasMode.World) SortByDistance(into, first);
        }

        static bool Open(ControlGroup? group)
        {
            for (var at = group; at is not null; at = at.Above)
                if (!at.TakesHits) return false;
            return true;
        }
    }

    // Sorts the hits on canvases in the world by distance.
    static void SortByDistance(List<Hit> hits, int first)
    {
        for (var i = first; i < hits.Count; i++)
        {
            var hit = hits[i];
            var at = i;
            while (at > 0 && hits[at - 1].Canvas.Root.Mode == CanvasMode.World && hits[at - 1].Canvas.SortingOrder == hit.Canvas.SortingOrder
                   && hits[at - 1].Distance > hit.Distance) at--;
            if (at == i) continue;
            hits.RemoveAt(i);
            hits.Insert(at, hit);
        }
    }

    static bool ToLocal(in Matrix4x4 toCanvas, Vector2 point, out Vector2 local)
    {
        var flat = new Matrix3x2(toCanvas.M11, toCanvas.M12, toCanvas.M21, toCanvas.M22, toCanvas.M41, toCanvas.M42);
        local = default;
        if (!Matrix3x2.Invert(flat, out var inverse)) return false;
        local = Vector2.Transform(point, inverse);
        return true;
    }

    static void Collect()
    {
        CanvasChanges.Order = false;
        CanvasChanges.Places = CanvasChanges.Shapes = true;
        foreach (var layer in Layers)
        {
            layer.End();
            Spare.Push(layer);
        }
        Layers.Clear();
        Areas.Clear();
        Regions.Clear();
        foreach (var canvas in Canvas.Live)
        {
            if (!canvas.IsRoot || canvas.Hidden || canvas.Area is not { } area) continue;
            area.ToCanvas = Matrix4x4.Identity;
            Collect(area, NewLayer(canvas, canvas), null, GroupAbove(area));
        }
        CollectionsMarshal.AsSpan(Layers).Sort(static (a, b) =>
        {
            var mode = (a.Root.Mode == CanvasMode.Overlay).CompareTo(b.Root.Mode == CanvasMode.Overlay);
            if (mode == 0) mode = (a.Root.Mode == CanvasMode.Camera).CompareTo(b.Root.Mode == CanvasMode.Camera);
            if (mode == 0) mode = a.Canvas.SortingOrder.CompareTo(b.Canvas.SortingOrder);
            return mode != 0 ? mode : a.Sequence.CompareTo(b.Sequence);
        });
    }

    static void Collect(Transform at, CanvasLayer layer, ClipRegion? region, ControlGroup? group)
    {
        var thing = at.GameObject;
        if (!thing.Active || thing.BeingDestroyed) return;
        if (at is RectArea area)
        {
            Areas.Add(area);
            area.PlaceStale = true;
            ClipRegion? below = region;
            foreach (var component in thing.Components)
            {
                switch (component)
                {
                    case Canvas canvas when !ReferenceEquals(canvas, layer.Root):
                        if (!canvas.Enabled || canvas.Hidden) return;
                        if (canvas.OwnOrder) layer = NewLayer(canvas, layer.Root);
                        break;
                    case ControlGroup { Enabled: true } own:
                        own.Above = group;
                        group = own;
                        break;
                    case Clip { Enabled: true } clip:
                        below = new ClipRegion(clip, region);
                        Regions.Add(below);
                        break;
                }
            }
            foreach (var component in thing.Components)
            {
                if (component is not Graphic { Running: true } graphic) continue;
                if (below is { Source: { ByPicture: true, ShowPicture: false } } && !ReferenceEquals(below, region)) continue;
                graphic.Group = group;
                graphic.Clip = region;
                layer.Graphics.Add(graphic);
            }
            region = below;
        }
        for (var i = 0; i < at.ChildCount; i++) Collect(at.GetChild(i), layer, region, group);
    }

    static CanvasLayer NewLayer(Canvas canvas, Canvas root)
    {
        var layer = Spare.TryPop(out var spare) ? spare : new CanvasLayer();
        layer.Begin(canvas, root, Layers.Count);
        Layers.Add(layer);
        return layer;
    }

    static ControlGroup? GroupAbove(Transform place)
    {
        for (var at = place.Parent; at is not null; at = at.Parent)
            if (at.GameObject.Get<ControlGroup>() is { Enabled: true } group) return group;
        return null;
    }

    internal static void Reset()
    {
        foreach (var layer in Layers) layer.End();
        Layers.Clear();
        Spare.Clear();
        Areas.Clear();
        Regions.Clear();
        Drawn = 0;
        arrangedIn = -1;
        arrangedMoves = 0;
        arrangedFor = default;
    }
}
