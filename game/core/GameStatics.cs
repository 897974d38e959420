/*
 * Gathers method references into one ordered array, so that a caller can put static state, such as
 * LogLV's switches and the cylinder cache of MeshUtils, back to its starting values. The code here
 * only builds the array; whoever reads it has to invoke the entries, in array order. LogLV stands
 * first, so its switches are back at their defaults before any later entry logs. An entry that
 * relies on another one's result belongs after it.
 */
using KZ.Game.Gameplay;
using KZ.NetworkedInput;
using KZ.UI.Menu;
using Lumbervane.Common;
using LV.CorePlatform.Base.Client.Part;
using LV.CorePlatform.Utils;
using LV.CorePlatform;
using Utils;
using Voriz;
using Wire;

namespace KZ.Core;

/// <summary>The static resets of all game classes, in the order in which they run at the start.</summary>
public static class GameStatics
{
    /// <summary>
    /// Each read builds a new array, so a change to one result doesn't reach the next reader.
    /// WipeAllCachedMeshes empties the cylinder cache, and the next GetCylinderMesh generates its
    /// mesh again. Both NetworkManager entries carry their namespace because Wire and Skein each
    /// have a class of that name.
    /// </summary>
    public static Action[] All =>
    [
        LogLV.ResetStatics,
        CommandLineParser.ResetStatics,
        CLArguments.ResetStatics,
        MeshUtils.WipeAllCachedMeshes,
        VoiceTag.ResetStatics,
        TaggedObjectManager.ResetStatics,

        NetworkClient.ResetStatics,
        NetworkServer.ResetStatics,
        ClientScene.ResetStatics,
        Wire.NetworkManager.ResetStatics,
        WireLog.ResetStatics,
        Skein.NetworkManager.ResetStatics,
        Skein.Bootstrap.SkeinBootstrapper.ResetStatics,
        Skein.Messaging.NetMessenger.ResetStatics,
        Skein.Contexts.NetMemberContext.ResetStatics,
        Skein.Utils.ConnectionStatus.ResetStatics,
        Skein.StateSync.Syncs.SyncManager.ResetStatics,
        Skein.Threading.EngineThreadHandler.ResetStatics,
        Skein.Components.NetRoundOrganiser.ResetStatics,
        Skein.Components.Client.NetClientCatchUp.ResetStatics,
        Skein.Components.Client.NetClientExit.ResetStatics,
        Global.ResetStatics,
        Bootstrappers.NetworkBootstrapper.ResetStatics,
        Resources.ResetStatics,
        Loading.SceneLoader.ResetStatics,
        CMTargetGroupPool.ResetStatics,
        CMTargetGroupHandler.ResetStatics,
        CMVcamTargeter.ResetStatics,
        Audio.VolumeLevels.ResetStatics,
        Audio.AudioController.ResetStatics,
        Audio.AudioMixerController.ResetStatics,
        Audio.AudioResourceLoader.ResetStatics,
        Platform.Lobby.LobbyManager.ResetStatics,
        Online.KZConexionDirecta.ReiniciarEstaticos,
        PlatformEvents.ResetStatics,
        BasePlatformManager.ResetStatics,
        BaseStorage.ResetStatics,
        PlatformSystemMessenger.ResetStatics,
        LV.CorePlatform.Utils.Random.ResetStatics,
        Storage.ResetStatics,
        Acheivements.ResetStatics,
        Statistics.ResetStatics,
        Network.ResetStatics,
        Data.PrefManager.ResetStatics,
        GameLayers.Register,
        GlobalManager.ResetStatics,
        PauseManager.ResetStatics,
        ForceBruiserTarget.ResetStatics,
        GameplayModifiers.ResetStatics,
        MasterBreakCache.ResetStatics,
        InputState.ResetStatics,
        KZMovementTuning.ResetStatics,
        Actor.ResetStatics,
        View.Effects.KawaseBlur.ResetStatics,
    ];
}
