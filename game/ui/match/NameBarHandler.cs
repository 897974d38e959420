using KZ.Core.UI;
using KZ.Data;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Platform.UI;
using KZ.UI;
using KZ.Utils;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.UI;
using LV.CorePlatform;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using Voriz;

/// <summary>Shows a player's name above the bruiser that is its parent or, without one, a spectator's name in a corner.</summary>
[CallOrder(UIController.AfterCamera)]
public class NameBarHandler : Component
{
    static readonly Vector3 AboveHead = new(-0.1f, 0.56f, 0);

    /// <summary>The canvas, which is enabled while the name is visible.</summary>
    public Canvas CanvasRef = null!;

    /// <summary>The visible part. A spectator's canvas covers the screen, so this is what moves.</summary>
    public RectArea? Plate;

    public Label? CachedNameText;
    public MicActiveIconHandler? CachedMicIcon;
    public Image? _NameBarImage;

    /// <summary>Metres between the camera and the bar.</summary>
    public float _uiDeapth = 8;

    /// <summary>Keeps the name visible.</summary>
    public bool ShowName;

    BaseUserInfo? _userInfo;
    Actor? _CachedActorRef;
    NetBruiser? _CachedNetBruiser;
    NetModel? model;
    Vector3 cachedScreenPos = new(0.05f, 0.95f, 8);
    string? nameTokens;

    /// <summary>The platform user whose name is shown.</summary>
    public BaseUserInfo User => _userInfo ?? default;

    /// <summary>Whether the player is talking.</summary>
    public bool VOIPActive => CachedMicIcon != null && CachedMicIcon.VoIPActive;

    /// <summary>Shows the player of a bruiser. The colour is still that of the previous player, and changes with the next call.</summary>
    public void SetToNetBruiser(NetBruiser bruiser)
    {
        UpdateColour();
        if (ReferenceEquals(bruiser, _CachedNetBruiser)) return;
        _CachedNetBruiser = bruiser;
        if (CachedMicIcon != null) CachedMicIcon.Controller = bruiser.ControllerId;
        if (bruiser.playerType == NetPlayer.PlayerType.AI) UpdateNameTag(null);
        else UpdatePlatform(KZNetUtils.GetPlatformForBruiser(bruiser));
    }

    /// <summary>Shows a spectator at a position on the screen, given as shares of its width and height.</summary>
    public void SetToUser(NetPlatform platform, Vector3 screenSpacePos, int controller)
    {
        if (CachedMicIcon != null && !NetUtils.IsLocalGame) CachedMicIcon.Controller = controller;
        UpdateMic(platform);
        cachedScreenPos = screenSpacePos;
        if (!VRUtils.IsVR) CanvasRef.Mode = CanvasMode.Overlay;
        Show(platform);
    }

    public void ChangeColour(Colour colour)
    {
        if (CachedNameText != null) CachedNameText.Colour = Colour.White;
        if (_NameBarImage != null) _NameBarImage.Colour = colour;
    }

    /// <summary>Updates the player from the bruiser that is the parent, unless that player is shown already.</summary>
    public void UpdateWithCurrentBruiser()
    {
        LogLV.LogFormatI("[NBH] UpdateWithCurrentBruiser");
        UpdateColour();
        if (_CachedActorRef != null && _CachedNetBruiser?.IdentityId.Value != _CachedActorRef.GetNetIdentityValue())
            _CachedNetBruiser = _CachedActorRef.GetAssociatedNetBruiser();
        if (_CachedNetBruiser is null) LogLV.LogFormatW("[NBH] BRUISER STILL NULL! ABORT");
        else UpdateBruiserInfo(_CachedNetBruiser);
    }

    /// <summary>Called when the name has been set.</summary>
    public virtual void OnActivation() { }

    protected override void OnCreated()
    {
        _CachedActorRef = GetInParents<Actor>();
        model = NetUtils.Model;
        model.Live()?.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, UpdatePlatform, UpdatePlatform, UpdatePlatform);
        StringLoader.OnLanguageLoaded += WriteName;
    }

    protected override void OnLateFrame()
    {
        if (_CachedActorRef == null) _CachedActorRef = GetInParents<Actor>();
        var bruiser = _CachedActorRef.Live();
        var asked = UIDirector.Current.Live() is { ShowNameBars: true } && bruiser != null && bruiser.actorState != Actor.ActorState.Dead;
        CanvasRef.Enabled = asked || VOIPActive || ShowName;
        if (!CanvasRef.Enabled) return;

        if (bruiser != null) StandOver(bruiser);
        else if (VRUtils.IsVR) ViewPlane.Place(Transform, Transform.Position, _uiDeapth);
        else if (Plate != null) Plate.Pin(cachedScreenPos.AsVector2(), new Vector2(0, 0.5f), Vector2.Zero, Plate.Size);
    }

    protected override void OnDestroyed()
    {
        model.Live()?.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, UpdatePlatform, UpdatePlatform, UpdatePlatform);
        StringLoader.OnLanguageLoaded -= WriteName;
    }

    // The bar has the same size on the screen, whatever the field of view and the size of the bruiser.
    void StandOver(Actor bruiser)
    {
        ViewPlane.Place(Transform, bruiser.bodyHandeler.Head.PartTransform.DrawnPosition + AboveHead, _uiDeapth);
        if (ViewController.PlayersCamera.Live() is { } camera)
            Transform.LocalScale = new Vector3(ViewPlane.MetresPerUnit(camera, ViewPlane.DepthOf(Transform, _uiDeapth))) / Transform.Parent!.WorldScale;
    }

    void UpdateColour()
    {
        if (_CachedNetBruiser is { } record) ChangeColour(KZNetUtils.GetCrewByID(record.CrewId)?.CrewColor ?? record.PrimaryColor);
        else if (CachedNameText != null) CachedNameText.Colour = Colour.White;
    }

    void UpdatePlatform(NetPlatform? platform)
    {
        if (platform is not null && _CachedNetBruiser?.ConnectionId == platform.ConnectionId) Show(platform);
    }

    void UpdateBruiserInfo(NetBruiser record)
    {
        _userInfo = null;
        if (KZNetUtils.GetPlatformForBruiser(record) is { } platform && platform.ConnectionId == record.ConnectionId) Show(platform);
        else UpdateNameTag(null);
    }

    void Show(NetPlatform platform)
    {
        if (_userInfo is { } shown && shown == platform.UserInfo) return;
        _userInfo = platform.UserInfo;
        UpdateNameTag(platform);
        UpdateMic(platform);
    }

    void UpdateNameTag(NetPlatform? platform)
    {
        nameTokens = KZUtils.GetName(_CachedNetBruiser, platform);
        WriteName();
    }

    void WriteName()
    {
        if (CachedNameText == null || nameTokens is null) return;
        CachedNameText.Text = KZUtils.StringConvert(nameTokens);
        OnActivation();
    }

    void UpdateMic(NetPlatform platform)
    {
        if (CachedMicIcon == null || NetUtils.IsLocalGame) return;
        if (_CachedNetBruiser is not null) CachedMicIcon.Controller = _CachedNetBruiser.ControllerId;
        CachedMicIcon.TargetUser = platform.UserInfo;
        CachedMicIcon.ConnectionID = platform.ConnectionId;
    }
}
