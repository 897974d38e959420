using KZ.Networking.Objects;
using Skein.Model;
using Skein.Utils;
using Wire;

namespace Voriz;

// What a bruiser looks like: the server takes it from the player's record, clients follow the record.
partial class Actor
{
    Colour _primaryColor = new(0.6f, 0.6f, 0.6f), _costumeColor = new(0.4f, 0.4f, 0.4f);

    /// <summary>The model whose player records this client's copy follows.</summary>
    NetModel? followed;

    /// <summary>What dresses the bruiser, or none.</summary>
    public Costumes.ActorCostume? CostumeCompRef => Get<Costumes.ActorCostume>();

    /// <summary>The player's colour.</summary>
    public Colour primaryColor
    {
        get => _primaryColor;
        set
        {
            _primaryColor = value;
            SetColor("Primary", value);
            _nameBarHandler.Live()?.ChangeColour(value);
            OnPrimaryColorSet?.Invoke(value);
        }
    }

    /// <summary>The tint of the costume.</summary>
    public Colour CostumeColor
    {
        get => _costumeColor;
        set
        {
            _costumeColor = value;
            OnCostumeColorChanged?.Invoke(value);
        }
    }

    /// <summary>Whether the bruiser is to be seen; one that is not lives on quietly.</summary>
    public bool DrawBruiser
    {
        get => bodyHandeler.MeshBody.PartRenderer == null || !bodyHandeler.MeshBody.PartRenderer.ForcedOff;
        set
        {
            foreach (var renderer in GetAllInChildren<Renderer>(inactive: true)) renderer.ForcedOff = !value;
        }
    }

    /// <summary>Colours every material of the bruiser whose name contains a word: "Primary", "Costume" or "User".</summary>
    public void SetColor(string materialID, Colour color)
    {
        foreach (var renderer in GetAllInChildren<Renderer>(inactive: true))
            for (var i = 0; i < renderer.SharedMaterials.Length; i++)
                // Whatever keeps its colour goes on sharing its material.
                if (renderer.SharedMaterials[i].Name.Contains(materialID)) renderer.Materials[i].SetColour("_BaseColor", color);
    }

    /// <summary>Dresses the bruiser as its player's record says, and tells everybody whose it is; the server's part.</summary>
    public IEnumerator<Wait> DressBruiser()
    {
        if (GetAssociatedNetBruiser() is not { } record) yield break;
        record.IdentityId = netId;
        UpdateStatusHandlerPlatform(record);
        NetUtils.Model!.UpdateCollectionItem(NetModelKeys.NET_PLAYERS, record);
        Wear(record);
    }

    /// <summary>The record of the bruiser's player, or none.</summary>
    public NetBruiser? GetAssociatedNetBruiser()
    {
        if (IsAI)
        {
            return NetUtils.GetPlayers<NetBruiser>()
                .Find(record => record.playerType == Skein.Objects.NetPlayer.PlayerType.AI && record.ControllerId == controllerID);
        }
        return NetUtils.GetPlayer<NetBruiser>(netId) ?? NetUtils.GetPlayer<NetBruiser>(playerControllerId, ClientId);
    }

    void Wear(NetBruiser record)
    {
        playerID = record.ConnectionId;
        primaryColor = record.PrimaryColor;
        CostumeColor = record.CostumeColor;
        voice = record.Costume.Voice;
        NameBar.Live()?.ChangeColour(primaryColor);
        UpdateStatusHandlerPlatform(record);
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
            model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, UpdateNetBruiser, UpdateNetBruiser, null);
            if (GetAssociatedNetBruiser() is { } record) UpdateNetBruiser(record);
        }
    }

    /// <summary>The record of some player has changed on the server.</summary>
    void UpdateNetBruiser(NetBruiser record)
    {
        if (record.IdentityId != netId) return;
        crewID = record.CrewId;
        record.Instance = GameObject;
        Wear(record);
    }

    void StopListening()
    {
        if (followed != null) followed.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, UpdateNetBruiser, UpdateNetBruiser, null);
    }
}
