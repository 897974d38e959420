/*
 * Feeds mouse, typed strokes and time into ImGui, and turns the triangles it produces into a quad
 * batch drawn as an overlay. DeveloperGui creates it on demand and, in each frame it draws, calls
 * Begin, lets subscribers emit their controls, then calls End. Strokes gather in a list between
 * frames until Begin hands them over. End rebuilds the whole batch, using vertex and index arrays
 * that are kept for reuse.
 */
using System.Runtime.InteropServices;
using ImGuiNET;

namespace Toybox;

/// <summary>Connects the library behind <see cref="DeveloperGui"/> to input devices and renderer.</summary>
sealed unsafe class DeveloperDrawing : IDisposable
{
    /// <summary>
    /// This is the first call into the native library; if that is missing, the exception reaches
    /// DeveloperGui.Update, which stops trying.
    /// </summary>
    readonly nint context = ImGui.CreateContext();
    readonly QuadBatch batch = new() { Space = QuadSpace.Overlay, Order = int.MaxValue };
    readonly Texture font;
    readonly List<TextStroke> strokes = [];
    QuadVertex[] quadVertices = new QuadVertex[1024];
    int[] triangles = new int[2048];
    bool typing;

    public DeveloperDrawing()
    {
        var io = ImGui.GetIO();
        // Without a file name, the library neither loads nor saves window settings on disk.
        io.NativePtr->IniFilename = null;
        // Allows more vertices in a list than 16-bit indices can reach; in return, Add must apply
        // each command's VtxOffset.
        io.BackendFlags |= ImGuiBackendFlags.RendererHasVtxOffset;
        // The built-in font has only western European letters; it is enlarged on large screens.
        io.FontGlobalScale = Math.Max(1, MathF.Round(Window.Height / 900f * 2) / 2);
        io.Fonts.GetTexDataAsRGBA32(out nint pixels, out var width, out var height);
        font = new Texture(width, height, new ReadOnlySpan<byte>((void*)pixels, width * height * 4)) { Name = "Developer font" };
        // Add draws every command with the font texture and does not read this id.
        io.Fonts.SetTexID(1);
        ImGui.GetStyle().WindowRounding = 6;
        ImGui.GetStyle().FrameRounding = 4;
        TextEntry.Stroke += strokes.Add;
    }

    public void Begin()
    {
        ImGui.SetCurrentContext(context);
        var io = ImGui.GetIO();
        io.DisplaySize = ScreenArea.Size;
        // The library needs a time step above zero; after a long stall, at most a quarter of a
        // second counts.
        io.DeltaTime = Math.Clamp(Clock.RealDelta, 0.0001f, 0.25f);
        if (InputDevices.Mouse is { } mouse)
        {
            // Flips y, as the library counts from the top: at height 1080, a mouse y of 1000
            // becomes 80.
            io.AddMousePosEvent(mouse.Position.X, Window.Height - mouse.Position.Y);
            io.AddMouseButtonEvent(0, mouse.LeftButton.Held);
            io.AddMouseButtonEvent(1, mouse.RightButton.Held);
            if (mouse.Wheel != Vector2.Zero) io.AddMouseWheelEvent(mouse.Wheel.X / Mouse.Notch, mouse.Wheel.Y / Mouse.Notch);
        }
        // Typing into a developer window keeps the keys from the game, as an input field does.
        if (io.WantTextInput != typing)
        {
            typing = io.WantTextInput;
            if (typing) TextEntry.Begin();
            else TextEntry.End();
        }
        // Strokes that arrive while no developer field wants text are dropped, and the list is
        // emptied either way, so none turn up later.
        foreach (var stroke in strokes)
        {
            if (!typing) break;
            if (stroke.Text != "") io.AddInputCharactersUTF8(stroke.Text);
            else if (KeyOf(stroke.Key) is var key and not ImGuiKey.None)
            {
                io.AddKeyEvent(ImGuiKey.ImGuiMod_Ctrl, stroke.Control);
                io.AddKeyEvent(ImGuiKey.ImGuiMod_Shift, stroke.Shift);
                // A stroke has no separate release, so both are queued here, after the modifiers
                // that apply to the key.
                io.AddKeyEvent(key, true);
                io.AddKeyEvent(key, false);
            }
        }
        strokes.Clear();
        ImGui.NewFrame();
    }

    public void End()
    {
        ImGui.Render();
        var data = ImGui.GetDrawData();
        batch.Clear();
        batch.Visible = data.CmdListsCount > 0;
        // The library's y runs downwards.
        batch.Matrix = Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(0, Window.Height, 0);
        for (var list = 0; list < data.CmdListsCount; list++) Add(data.CmdListsRange[list]);
    }

    public void Dispose()
    {
        batch.Free();
        font.Destroy();
        ImGui.DestroyContext(context);
    }

    void Add(ImDrawListPtr list)
    {
        var vertices = new ReadOnlySpan<ImDrawVert>((void*)list.VtxBuffer.Data, list.VtxBuffer.Size);
        var indices = new ReadOnlySpan<ushort>((void*)list.IdxBuffer.Data, list.IdxBuffer.Size);
        for (var i = 0; i < list.CmdBuffer.Size; i++)
        {
            var command = list.CmdBuffer[i];
            // With no indices, least would stay at int.MaxValue and the count below would be
            // meaningless.
            if (command.ElemCount == 0) continue;
            var clip = command.ClipRect;
            batch.Clip(new Vector2(clip.X, clip.Y), new Vector2(clip.Z, clip.W));
            var used = indices.Slice((int)command.IdxOffset, (int)command.ElemCount);
            int least = int.MaxValue, most = 0;
            // Finds the span of vertices this command uses, so that only those are copied. Indices
            // 40, 41, 42 and 41, 43, 42 give least 40 and count 4, and become 0, 1, 2 and 1, 3, 2.
            foreach (var index in used)
            {
                least = Math.Min(least, index);
                most = Math.Max(most, index);
            }
            var count = most - least + 1;
            // Growing to double the need keeps later frames from allocating again; old contents
            // are not needed, since each command overwrites what it uses.
            if (quadVertices.Length < count) quadVertices = new QuadVertex[count * 2];
            if (triangles.Length < used.Length) triangles = new int[used.Length * 2];
            for (var corner = 0; corner < count; corner++)
            {
                var vertex = vertices[(int)command.VtxOffset + least + corner];
                // The packed colour is read as four bytes in memory order: red, green, blue,
                // alpha.
                var colour = MemoryMarshal.AsBytes(new ReadOnlySpan<uint>(in vertex.col));
                quadVertices[corner] = new QuadVertex(new Vector3(vertex.pos, 0), vertex.uv,
                    new Colour(colour[0] / 255f, colour[1] / 255f, colour[2] / 255f, colour[3] / 255f));
            }
            for (var index = 0; index < used.Length; index++) triangles[index] = used[index] - least;
            batch.Add(quadVertices.AsSpan(0, count), triangles.AsSpan(0, used.Length), font);
        }
    }

    /// <summary>
    /// Covers editing keys and the letters for select all, copy, paste and cut; Begin skips
    /// whatever maps to None.
    /// </summary>
    static ImGuiKey KeyOf(Key key) => key switch
    {
        Key.Backspace => ImGuiKey.Backspace,
        Key.Delete => ImGuiKey.Delete,
        Key.LeftArrow => ImGuiKey.LeftArrow,
        Key.RightArrow => ImGuiKey.RightArrow,
        Key.Home => ImGuiKey.Home,
        Key.End => ImGuiKey.End,
        Key.Enter => ImGuiKey.Enter,
        Key.Escape => ImGuiKey.Escape,
        Key.A => ImGuiKey.A,
        Key.C => ImGuiKey.C,
        Key.V => ImGuiKey.V,
        Key.X => ImGuiKey.X,
        _ => ImGuiKey.None,
    };
}
