/*
 * Extends a tag for use in a lobby by filling in the name bar that the tag already has. WithName
 * adds a row to the card with the name, a crown, a voice icon and three ping dots, then puts a
 * trigger box round the bruiser. It assigns each part to the bar and returns the bar, which
 * LobbyPage wraps in an OrderCarrier. The card, header, bar and reel must exist before the call.
 */
using KZ.Platform.Lobby;
using KZ.Platform.UI;
using KZ.UI;

namespace KZ.Content;

// The parts of a tag that only a lobby shows.
partial class PlayerTag
{
    /// <summary>Adds the member's name with the signs of host, voice and ping, and a box round the bruiser for the pointer.</summary>
    public NamebarHandler WithName()
    {
        var line = MenuKit.Sized(RectArea.Create("Name", card), height: 44);
        line.Index = header.Transform.Parent!.Index;
        var name = bar._nameBar = MenuKit.Label(line, "", 32, Align.Centre).Fitted();
        // A long name is cut with an ellipsis and stays on one line, as the row is just 44 high.
        name.Style = name.Style with { Wrap = false, Overflow = Overflow.Ellipsis };
        name.Area!.Stretch(22, 0, 22, 0);

        bar._hostImage = Sign("Host", Signs.Crown, new(0, 1), new(6, 6), 54).GameObject;
        // The dots start at 0, 100 and 200 and lie on the same spot, so they are meant to be shown
        // one at a time.
        bar._pingLevels = [Ping(0, HouseStyle.Ready), Ping(100, HouseStyle.Selected), Ping(200, HouseStyle.Error)];
        bar.CachedMicIcon = GameObject.Add<MicActiveIconHandler>(icon =>
        {
            icon.imageTarget = Sign("Voice", null, Vector2.One, new(-4, 4), 50);
            icon.lobbyPlatformVoip = true;
            (icon.imageActive, icon.imageMuted) = (Signs.Microphone(muted: false).Texture, Signs.Microphone(muted: true).Texture);
            icon.imageTarget.Enabled = false;
        });

        var box = new GameObject("Pointer box", reel);
        // The box is 1.6 high and centred 0.75 above the reel, so at a scale of 1 it runs from
        // 0.05 below the reel's position to 1.55 above it.
        box.Transform.Position = reel.Position + new Vector3(0, 0.75f, 0);
        bar._collider = box.Add<BoxCollider>(static collider => (collider.Size, collider.Trigger) = (new(1, 1.6f, 0.6f), true));
        return bar;

        Image Sign(string what, Sprite? sprite, Vector2 corner, Vector2 offset, float size)
        {
            var image = Picture(line, what, sprite);
            image.Area!.Pin(corner, new(0.5f), offset, new(size));
            return image;
        }

        NamebarHandler.PingSetter Ping(int from, Colour colour)
        {
            var dot = Sign($"Ping {from}", HouseStyle.Picture("circle"), new(0, 0.5f), new(16, 0), 14);
            dot.Colour = colour;
            return new(from, dot.GameObject);
        }
    }
}
