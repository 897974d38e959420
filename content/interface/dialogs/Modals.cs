/*
 * Registers the builders of the dialogs with Assets, each under its key. A builder calls Begin,
 * which makes the root with its handler and then the shade and the panel; it fills the panel,
 * stores labels and buttons in the handler's references, and returns the handler's GameObject,
 * which is the root. The builders only assemble and wire; what an answer leads to lies with the
 * ModalHandler. CostumeModals and PasswordModal start from Begin in the same way.
 */
using KZ.Core.UI;
using KZ.UI;

namespace KZ.Content.Interface;

/// <summary>The templates of the dialogs: a shade over the picture, and a panel that pops up on it.</summary>
public static class Modals
{
    public const string DefaultKey = "Modal/Default", PeripheralKey = "ModalPeripheral";
    public const string PasswordKey = Networking.Components.Client.KZClientPasswordPrompt.ModalKey;

    internal const string UnpluggedKey = "interface/pictures/unplugged";

    const float Width = 1040, TitleSize = 68, BodySize = 40;

    internal static void Register()
    {
        // The dialogs carry the label from which InterfaceRoot makes the director's ResourceCache;
        // the two pictures at the end have no label and are registered by key alone.
        Assets.Register(DefaultKey, Plain, UIDirector.CacheLabel);
        Assets.Register(UIDirector.ConfirmDenyKey, ConfirmDeny, UIDirector.CacheLabel);
        Assets.Register(UIDirector.ImageModalKey, WithPicture, UIDirector.CacheLabel);
        Assets.Register(UIDirector.OrientationModalKey, Orientation, UIDirector.CacheLabel);
        Assets.Register(PasswordKey, PasswordModal.Build, UIDirector.CacheLabel);
        Assets.Register(PeripheralKey, Peripheral, UIDirector.CacheLabel);
        Assets.Register(CostumeModalHandler.Key, CostumeModals.Single, UIDirector.CacheLabel);
        Assets.Register(CostumeMultiModalHandler.Key, CostumeModals.Multi, UIDirector.CacheLabel);
        Assets.Register(UnpluggedKey, static () => Picture("unplugged"));
        Assets.Register("interface/pictures/shrug", static () => Picture("shrug"));
    }

    /// <summary>Darkens the whole picture below an area and adds a panel in its middle, above the prompts.</summary>
    public static RectArea ShadeAndPanel(RectArea root, float width = Width, float spacing = 30)
    {
        // The shade reaches 400 units past the root on each side, so that its edge stays out of
        // sight where the root does not fill the picture. It is made before the panel, so that the
        // panel lies on top of it.
        MenuKit.Area("Shade", root).Stretch(-400, -400, -400, -400).GameObject.Add<Image>().Colour = new Colour(0.08f, 0.03f, 0.12f, 0.62f);
        var panel = MenuKit.Panel(root, "Panel", width, spacing);
        // Moving up by half the strip's height centres the panel in the room that is left above
        // the prompts.
        panel.AnchoredPosition = new Vector2(0, HouseStyle.PromptStrip / 2);
        panel.GameObject.Add<PopIn>();
        return panel;
    }

    /// <summary>Makes a modal's root with its handler, and the panel for its content.</summary>
    internal static (T Modal, RectArea Panel) Begin<T>(string name, float width = Width, float spacing = 30) where T : ModalHandler, new()
    {
        var root = RectArea.Create(name).Stretch();
        root.GameObject.Add<RowLinks>();
        return (root.GameObject.Add<T>(), ShadeAndPanel(root, width, spacing));
    }

    /// <summary>
    /// The handler gets both labels even when they are empty, as in Plain, so that the words can be
    /// filled in later.
    /// </summary>
    internal static void Texts(ModalHandler modal, Transform parent, string title = "", string body = "")
    {
        modal.SelfTitleReference = MenuKit.Heading(parent, title, TitleSize);
        modal.SelfBodyReference = MenuKit.Text(parent, body, BodySize);
    }

    /// <summary>Adds a button to a row of answers. The buttons share the row's width evenly, whatever their captions.</summary>
    internal static Button Answer(RectArea row, string key)
    {
        var button = MenuKit.Button(row, key);
        MenuKit.Sized(button.Area!, width: 200);
        return button;
    }

    /// <summary>
    /// Serves twice, under DefaultKey and as the director's DefaultModalPrefab, so a change here
    /// alters both.
    /// </summary>
    internal static GameObject Plain()
    {
        var (modal, panel) = Begin<ModalHandler>("Modal");
        Texts(modal, panel);
        modal.SelfConfirmReference = OnlyAnswer(panel, "OK");
        return modal.GameObject;
    }

    static GameObject ConfirmDeny()
    {
        var (modal, panel) = Begin<ModalConfirmDeny>("Question");
        Texts(modal, panel);
        var answers = MenuKit.ButtonRow(panel, "Answers");
        modal.SelfConfirmReference = Answer(answers, "YES");
        modal.SelfDenyReference = Answer(answers, "NO");
        return modal.GameObject;
    }

    static GameObject WithPicture()
    {
        var (modal, panel) = Begin<ModalImageText>("Notice", 1360);
        modal.TypeFlag = ModalType.Disconnect;
        var halves = MenuKit.Row(panel, "Halves", 44);
        var frame = RectArea.Create("Frame", halves);
        // Sized sets the width, and its LayoutSize is reused for the height. Across the panel, 440
        // + 44 + 764 = 1248 of 1360 are taken, so these widths have to be changed together.
        MenuKit.Sized(frame, 440).GameObject.Get<LayoutSize>()!.MinimumHeight = 440;
        var rim = MenuKit.Area("Rim", frame);
        rim.GameObject.Add<KeepAspect>().Mode = AspectMode.FitInParent;
        rim.GameObject.Add<Image>().Sprite = HouseStyle.Picture("circle");
        // The inset of 10 leaves a ring of the rim's circle visible round the window.
        var window = MenuKit.Area("Window", rim).Stretch(10, 10, 10, 10);
        window.GameObject.Add<Image>().Sprite = HouseStyle.Picture("circle");
        window.GameObject.Add<Clip>().ByPicture = true;
        var picture = MenuKit.Area("Picture", window).GameObject;
        // Without its texture the image would be a white square, so it is off until that has loaded.
        var image = picture.Add<Image>(static image => image.Enabled = false);
        // The picture covers the whole window whatever its proportions, and the Clip cuts off what
        // sticks out of the circle.
        picture.Add<KeepAspect>().Mode = AspectMode.CoverParent;
        modal._imageHandler = picture.Add<LocalizeTextureWithAspectRatioEvent>();
        modal._imageHandler.Key = ModalImageText.IMAGE_MODAL_DEFAULT;
        // The event switches on the image that was created disabled; nothing in this builder
        // switches it off again.
        modal._imageHandler.Updated.Add(_ => image.Enabled = true);

        var words = MenuKit.Sized(RectArea.Create("Words", halves), 764);
        MenuKit.Column(words, 30).Align = Align.Centre;
        Texts(modal, words);
        modal.SelfConfirmReference = OnlyAnswer(words, "OK", 640);
        return modal.GameObject;
    }

    static GameObject Orientation()
    {
        // No button is added, so the player has nothing to press here and closing is left to the
        // handler.
        var (modal, panel) = Begin<ModalVRStartupOrientation>("Orientation");
        Texts(modal, panel, "MODAL_HEADSET_TITLE", "MODAL_HEADSET_FACE_FORWARD");
        return modal.GameObject;
    }

    static GameObject Peripheral()
    {
        var (modal, panel) = Begin<PeripheralModalHandler>("Peripheral");
        // Only the title is fixed; the body starts empty, and there is no button here either.
        Texts(modal, panel, "MODAL_HEADSET_TITLE");
        return modal.GameObject;
    }

    static Button OnlyAnswer(RectArea parent, string key, float width = 520)
    {
        var row = MenuKit.Row(parent, "Answers");
        // Otherwise the row could stretch the button to its own height.
        row.Get<Row>()!.ExpandHeight = false;
        var button = MenuKit.Button(row, key);
        MenuKit.Sized(button.Area!, width);
        return button;
    }

    /// <summary>
    /// FromFile gives null if there is no picture to load. The texture of one pixel then takes its
    /// place, so that the result is never null.
    /// </summary>
    static Texture Picture(string name) =>
        Texture.FromFile(Path.Combine(Application.ContentFolder, "pictures", "dialogs", name + ".png")) ?? new Texture(1, 1);
}
