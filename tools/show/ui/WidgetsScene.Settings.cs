/*
 * Fills the pages "Volumes" and "Maps" with controls for two settings components. In Volumes the
 * buttons call the methods of VolumeOptions, which is given the labels for its values. In Maps
 * each button loads one controller's picture and captions into a shared handler.
 */
using KZ.Content;
using KZ.Core.UI.Options;
using KZ.UI;
using KZ.UI.Utils.Settings;

namespace KZ.Show;

// The older twins of the settings' pages.
public sealed partial class WidgetsScene
{
    static void Volumes(RectArea panel)
    {
        const float Step = 0.1f;
        var it = panel.GameObject.Add<VolumeOptions>();
        // The local functions below add to whatever row is current, so a new row must be assigned
        // before Switch or Level is called. Pair does that itself.
        var row = panel;
        (it.textMaster, it.textMusic) = Pair(("Master", it.ChangeMaster), ("Music", it.ChangeMusic));
        (it.textInterface, it.textVocal) = Pair(("Interface", it.ChangeInterface), ("Vocal", it.ChangeVocal));
        (it.textSFX, it.textAmbiance) = Pair(("SFX", it.ChangeSFX), ("Ambiance", it.ChangeAmbiance));
        row = MenuKit.ButtonRow(panel, "Voice chat");
        it.textVoipEnabled = Switch("Voice chat", it.ChangeVoipToggle);
        it.textVoipGlobalMute = Switch("Mute", it.ChangeVoipMuteToggle);
        it.textVoipLevels = Level(("Voice", it.ChangeVoipVolume));
        // Gathers the controls of the voice row, so it must come after the last of them and before
        // row moves on to "Answers".
        it._voipSelectableSettings = [.. row.GetAllInChildren<Control>(inactive: true)];
        row = MenuKit.ButtonRow(panel, "Answers");
        Button(row, "Cancel", it.Cancel);
        Button(row, "Save", it.Save);

        (Label, Label) Pair((string, Action<float>) left, (string, Action<float>) right)
        {
            row = MenuKit.ButtonRow(panel, "Levels");
            return (Level(left), Level(right));
        }

        Label Level((string Name, Action<float> Change) level)
        {
            Button(row, level.Name + " -", () => level.Change(-Step));
            var percent = Note(row, "");
            Button(row, level.Name + " +", () => level.Change(Step));
            return percent;
        }

        Label Switch(string name, Action toggle)
        {
            Button(row, name, toggle);
            return Note(row, "");
        }
    }

    static void Maps(RectArea panel)
    {
        var image = ControlMaps.Card<LocalizedTextReplacer>(MenuKit.Sized(RectArea.Create("Room", panel), height: ControlMaps.Height));
        var handler = image.GameObject.Add<LocalizedInputMapHandeler>(made => made._overrideImage = image);
        var buttons = MenuKit.ButtonRow(panel, "Maps");
        foreach (var (index, map) in ControlMaps.All.Index())
        {
            // The map's index is also its place in _inputMap, because maps are added in order; the
            // lookup below relies on that.
            handler._inputMap.Add(new() { MapName = map.Device, index = index, ImageOverride = Artwork.Read(Artwork.ControlMap(map.Device)) });
            // Run after each Add, because the next line reads the _inputs of the map just added.
            handler.FindAllInputs();
            // Zip pairs inputs and labels by position and stops at the shorter of the two.
            foreach (var (entry, key) in handler._inputMap[index]!._inputs!.Zip(map.Labels)) entry!._localeStrings.Add(key);
            Button(buttons, map.Device, () => handler.LoadInputMap(index));
        }
    }
}
