using KZ.Input;
using KZ.UI;

namespace KZ.Content;

/// <summary>The window that asks for a new button. It shows the move, and keeps all other presses from the page behind it.</summary>
sealed class RebindPrompt : Component
{
    const float PictureSize = 260;

    public Image Picture = null!;

    public static void GiveTemplates(RemappingMenuManager remap)
    {
        remap.modalWindow_NoButtons_Prefab = new Template("Rebind prompt", Prompt);
        remap.modalWindow_Okay_Prefab = new Template("Rebind notice", static () => WithButtons("OK", null));
        remap.modalWindow_ConfirmCancel_Prefab = new Template("Rebind question", static () => WithButtons("YES", "NO"));
    }

    protected override void OnEnabled()
    {
        if (KZUIInputHandler.Current != null) KZUIInputHandler.Current.Dialog = GameObject;
        var action = GetInParents<RemappingMenuManager>()?.Prompted.ActionPath;
        var name = Array.Find(ControlsPages.Actions, one => one.Entry.ActionPath == action).Pictogram;
        Picture.Texture = name is null ? null : Artwork.Read(Artwork.Pictogram(name));
        Picture.GameObject.SetActive(Picture.Texture != null);
    }

    protected override void OnDisabled()
    {
        if (KZUIInputHandler.Current.Live() is { } input && input.Dialog == GameObject) input.Dialog = null;
        Picture.Live()?.Texture.Live()?.Destroy();
    }

    static (ModalWindow Window, RectArea Panel) Window()
    {
        var panel = MenuKit.Panel(null, "Window", 1040, 24);
        var window = panel.GameObject.Add<ModalWindow>();
        window.text = MenuKit.Label(panel, "", 54, Align.Centre);
        window.text.Wrap = true;
        return (window, panel);
    }

    static GameObject Prompt()
    {
        var (window, panel) = Window();
        var picture = MenuKit.Sized(RectArea.Create("Move", panel), height: PictureSize).GameObject.Add<Image>(static image =>
            (image.KeepAspect, image.TakesHits) = (true, false));
        MenuKit.Text(panel, "SETTINGS_GIVE_UP", HouseStyle.SmallTextSize, colour: HouseStyle.Selected);
        panel.GameObject.Add<RebindPrompt>().Picture = picture;
        // The control in the window holds the selection, so that no press reaches a row meanwhile.
        window.defaultUIElement = panel.GameObject.Add<Control>(static control => control.Navigation = new(NavigationMode.None)).GameObject;
        return panel.GameObject;
    }

    static GameObject WithButtons(string confirm, string? cancel)
    {
        var (window, panel) = Window();
        var answers = MenuKit.ButtonRow(panel, "Answers");
        window.confirmButton = MenuKit.Button(answers, confirm);
        window.cancelButton = cancel is null ? null : MenuKit.Button(answers, cancel);
        window.defaultUIElement = window.confirmButton.GameObject;
        panel.GameObject.Add<Answers>();
        return panel.GameObject;
    }

    sealed class Answers : Component
    {
        protected override void OnCreated()
        {
            var window = Get<ModalWindow>()!;
            window.confirmButton.Live()?.Clicked.Add(window.OnConfirm);
            window.cancelButton.Live()?.Clicked.Add(window.OnCancel);
        }
    }
}
