using Costumes;
using KZ.Core;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Model;
using Skein.Utils;
using Wire;

namespace Voriz;

// The costume of a bruiser. The server takes it from the player's record, and clients follow the record.
partial class Actor
{
    readonly List<Collider> _costumeColliderCache = [];
    ActorCostume? _CostumeCompRef;
    int _playerID;
    Routine? _updateNetBruiserRoutine;

    /// <summary>The costume of a client's copy for as long as it has no record.</summary>
    CostumeSaveEntryStruct _fallbackCostume;

    /// <summary>The model whose player records this client's copy follows.</summary>
    NetModel? followed;

    /// <summary>The component that dresses the bruiser, or null.</summary>
    public ActorCostume? CostumeCompRef => _CostumeCompRef != null ? _CostumeCompRef : _CostumeCompRef = Get<ActorCostume>();

    /// <summary>The costume that the bruiser wears.</summary>
    public CostumeSaveEntry? Costume
    {
        get => CostumeOrLog().Live()?.SaveEntry;
        set
        {
            if (CostumeOrLog().Live() is { } costume) costume.SaveEntry = value ?? new CostumeSaveEntry();
        }
    }

    /// <summary>Whether the bruiser is drawn. A hidden one lives on in silence.</summary>
    public bool DrawBruiser
    {
        get => CostumeCompRef == null || CostumeCompRef.ShouldDraw;
        set
        {
            if (CostumeCompRef != null) CostumeCompRef.ShouldDraw = value;
        }
    }

    /// <summary>
    /// Dresses the bruiser as its player's record says, and enters it in that record for all machines. Runs on the server.
    /// </summary>
    public IEnumerator<Wait> DressBruiser()
    {
        var record = GetAssociatedNetBruiser();
        if (record is not null)
        {
            (record.IdentityId, playerID) = (netId, record.ConnectionId);
            LogLV.LogFormatI("DressBruiser - identity ID {0}, playerID {1}, ControllerID {2}", netId, playerID, controllerID);
            UpdateStatusHandlerPlatform(record);
            NetUtils.Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, record);
        }
        if (record?.Costume is null)
        {
            voice = GetRandomVoice(_controlledBy == ControlledTypes.Human, _controlledBy == ControlledTypes.AI);
            yield break;
        }
        _fallbackCostume = new CostumeSaveEntryStruct(record.Costume.ExtractCostumeEntry());
        yield return Wait.For(Wear(record, anew: true));
    }

    /// <summary>Dresses a client's copy that has no record.</summary>
    public IEnumerator<Wait> FallbackDress()
    {
        yield return Wait.For(CostumeCompRef.Live()?.SetCostume(new CostumeSaveEntry(_fallbackCostume)));
        SetupReceivedCostumeColour();
        voice = GetVoiceFromString(_fallbackCostume.Voice);
    }

    /// <summary>Dresses a client's copy again if the record belongs to it. Only the latest record counts.</summary>
    public void UpdateNetBruiser(NetBruiser record)
    {
        if (this == null || !GameObject.Active || (Get<NetworkIdentity>() != null && record.IdentityId != netId)) return;
        Stop(_updateNetBruiserRoutine);
        _updateNetBruiserRoutine = Run(UpdateNetBeatInternal(record));
    }

    /// <summary>The record of the bruiser's player, or null.</summary>
    public NetBruiser? GetAssociatedNetBruiser()
    {
        if (IsAI) return KZNetUtils.GetAI(controllerID);
        LogLV.LogFormatI("[NETBRUISER] Get Net Bruiser. NetID {0} CONNID {0}, PLAYERID{1}, CONTID {2}, PCONTID {3}",
            netId, playerID, controllerID, playerControllerId);
        return NetUtils.GetPlayer<NetBruiser>(netId) ?? NetUtils.GetPlayer<NetBruiser>(playerControllerId, ClientId);
    }

    /// <summary>Finds the colliders of the costume and keeps them from colliding with each other.</summary>
    public void CollectCostumeColliders()
    {
        _costumeColliderCache.Clear();
        _costumeColliderCache.AddRange(GetAllInChildren<Collider>()
            .Where(static collider => !collider.Name.Contains("actor") && !KZ.Objetos.KZEscudoCapitan.Owns(collider)));
        DisableColliders();
    }

    public void DisableColliders()
    {
        foreach (var one in _costumeColliderCache)
            foreach (var other in _costumeColliderCache)
                if (one != null && other != null && one != other) Physics.Ignore(one, other);
    }

    /// <summary>Gives all bodies to the physics in a match on one machine, where no network moves them.</summary>
    public void LocalKinematicSetter()
    {
        if (!NetUtils.IsLocalGame || Scenes.Active.Name == Global.MENU_SCENE_NAME) return;
        foreach (var body in GetAllInChildren<Body>()) body.Kinematic = false;
    }

    void ListenToCostume()
    {
        if (CostumeCompRef == null) return;
        CostumeCompRef.OnCostumeSet += ForceSetColors;
        CostumeCompRef.OnCostumeSet += CollectCostumeColliders;
        CostumeCompRef.OnCostumeSet += LocalKinematicSetter;
    }

    IEnumerator<Wait> FirstDress()
    {
        if (NetworkServer.active)
        {
            yield return Wait.For(DressBruiser());
        }
        else if (NetUtils.Model.Live() is { } model)
        {
            followed = model;
            model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnHeldBruiserAdded, OnHeldBruiserUpdated, OnHeldBruiserRemoved);
            if (GetAssociatedNetBruiser() is { } record) UpdateNetBruiser(record);
            else yield return Wait.For(FallbackDress());
        }
    }

    void OnHeldBruiserAdded(NetBruiser record) => UpdateNetBruiser(record);
    void OnHeldBruiserUpdated(NetBruiser record) => UpdateNetBruiser(record);

    // A bruiser whose player has left keeps its look.
    void OnHeldBruiserRemoved(NetBruiser record) { }

    IEnumerator<Wait> UpdateNetBeatInternal(NetBruiser record)
    {
        _overrideDummyActor = record.Dummy;
        if (record.IdentityId != netId) yield break;
        LogLV.LogFormatI("UpdateNetBruiser - playerID {0}", playerID);
        playerID = record.ConnectionId;
        crewID = record.CrewId;
        record.Instance = GameObject;
        yield return Wait.For(UpdateCostume(record));
        UpdateStatusHandlerPlatform(record);
    }

    IEnumerator<Wait> UpdateCostume(NetBruiser record) => Wear(record, anew: false);

    /// <summary>Puts the costume on. Colours and voice come first, so that nobody stands there in grey while a costume loads.</summary>
    IEnumerator<Wait> Wear(NetBruiser record, bool anew)
    {
        NameBar.Live()?.ChangeColour(record.PrimaryColor);
        primaryColor = record.PrimaryColor;
        CostumeColor = record.CostumeColor;
        voice = record.Costume.Voice;
        var entry = record.Costume.ExtractCostumeEntry();
        if (GameModes.Current.Crews > 1) entry = TeamKit.Over(entry);
        if (CostumeCompRef != null && (anew || !CostumeCompRef.KZTieneTraje(entry)))
            yield return Wait.For(CostumeCompRef.SetCostume(entry));
    }

    ActorCostume? CostumeOrLog()
    {
        if (CostumeCompRef == null) LogLV.LogFormatI("No ActorCostume found on {0}", Name);
        return CostumeCompRef;
    }

    void StopListening()
    {
        followed.Live()?.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnHeldBruiserAdded, OnHeldBruiserUpdated, OnHeldBruiserRemoved);
        if (_CostumeCompRef == null) return;
        _CostumeCompRef.OnCostumeSet -= ForceSetColors;
        _CostumeCompRef.OnCostumeSet -= CollectCostumeColliders;
        _CostumeCompRef.OnCostumeSet -= LocalKinematicSetter;
    }
}
