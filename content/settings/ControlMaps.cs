using KZ.Input;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Utils.Settings;
using KZ.UI.Widgets;

namespace KZ.Content;

/// <summary>The pictures of the three input devices, with labels for the default bindings.</summary>
public static class ControlMaps
{
    /// <summary>A picture's name, the key of its title, and the keys of its labels: down the left side, then down the right.</summary>
    public sealed record Map(string Device, string Title, string[] Labels);

    /// <summary>The sizes in units of a page; the files have twice as many pixels.</summary>
    public const int Width = 860, Height = 440, LabelWidth = 190, RowsASide = 5;

    const string Names = "INPUT_ACTION_SHOWPLAYERNAMES", LeftHand = "INPUT_ACTION_GRABLEFT", RightHand = "INPUT_ACTION_GRABRIGHT";
    const string Lift = "INPUT_ACTION_LIFT", Duck = "INPUT_ACTION_DUCK", Jump = "INPUT_ACTION_JUMP", Kick = "INPUT_ACTION_KICK";
    const string Move = "SETTINGS_MAP_MOVE", View = "SETTINGS_MAP_VIEW", Pause = "SETTINGS_MAP_PAUSE";

    public static Map[] All
    {
        get
        {
            string[] pad = [Names, LeftHand, Move, View, Pause, RightHand, Lift, Duck, Jump, Kick];
            return
            [
                new("letters", "SETTINGS_MAP_LETTERS", pad), new("shapes", "SETTINGS_MAP_SHAPES", pad),
                new("keys", "SETTINGS_MAP_KEYS", [Pause, Names, Move, Lift, Duck, LeftHand, RightHand, View, Kick, Jump]),
            ];
        }
    }

    /// <summary>Opens the page of the controls with the picture of the device in use, until somebody has chosen another picture.</summary>
    public static void ShowDeviceInHand()
    {
        if (InputUserDataStorage.Current.Live() is not { } stored || stored.inputData.ContainsKey(InputUserDataStorage.MapLayoutKey)) return;
        EngineInputSystemManager.Instance.SetMapLayout(PersistantButtonController.Current.Live()?.ShownController switch
        {
            ControllerType.KBM => 2,
            ControllerType.PS4 => 1,
            _ => 0,
        });
    }

    /// <summary>The end of a label's line, from the picture's lower left corner.</summary>
    public static Vector2 Anchor(int label) =>
        new(label < RowsASide ? LabelWidth + 22 : Width - LabelWidth - 22, Height - 60 - label % RowsASide * 80);

    public static InputMapHandler Build(Transform parent)
    {
        var image = Card<TextReplacer>(parent);
        return image.GameObject.Add<InputMapHandler>(handler =>
        {
            handler._overrideImage = image;
            handler._mapTextFieldParent = image.GameObject;
            handler.GenerateMapField();
            foreach (var map in All)
            {
                handler._maps.Add(new() { _name = map.Device, _imageOverride = Artwork.Read(Artwork.ControlMap(map.Device)) });
                foreach (var (place, key) in map.Labels.Index()) handler._maps[^1]._inputs[place] = $"<{key}>";
            }
        });
    }

    /// <summary>An empty picture with its labels. Each label gets a component that fills it.</summary>
    public static Image Card<T>(Transform parent) where T : Component, new()
    {
        var card = RectArea.Create("Map", parent).Pin(new(0.5f), new(0.5f), Vector2.Zero, new(Width, Height));
        for (var place = 0; place < 2 * RowsASide; place++)
        {
            var left = place < RowsASide;
            var label = MenuKit.Label(card, "", 30, left ? Align.Right : Align.Left).Fitted();
            label.Area!.Pin(Vector2.Zero, new(left ? 1 : 0, 0.5f), Anchor(place) + new Vector2(left ? -10 : 10, 0), new(LabelWidth + 8, 72));
            label.GameObject.Name = $"Label {place}";
            label.GameObject.Add<T>();
        }
        return card.GameObject.Add<Image>(static image => image.TakesHits = false);
    }
}
