using Audio;
using KZ.Data.Audio;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;

namespace KZ.UI;

/// <summary>Plays the interface's named sounds, on request also for the other members of the lobby.</summary>
public sealed class LobbyAudio : Component
{
    readonly AudioMessage _messageData = new();

    public static LobbyAudio? Instance { get; private set; }

    /// <summary>Plays a sound by name. An unknown name plays nothing, but is still sent to the lobby.</summary>
    public void PlayAudioClip(string clipName, bool broadcastToLobby)
    {
        if (AudioLoader.LoadAudio(clipName) is { } sound) InterfaceSounds.Play(sound.clip, sound.volume, sound.mixerGroup);
        if (!broadcastToLobby) return;
        _messageData.ClipName = clipName;
        if (BasePlatformManager.Instance != null) BasePlatformManager.Instance.SendLobbyMessage(_messageData);
        else LogLV.LogFormatE("ERROR (LobbyAudio): BasePlatformManager is null... that's a problem");
    }

    protected override void OnCreated()
    {
        Instance = this;
        LobbyPostBox.AddUserEvent<AudioMessage>(LobbyMessageFlags.LOBBY_GAME_AUDIO_TRIGGER, OnReceived);
    }

    protected override void OnDestroyed() => LobbyPostBox.RemoveUserEvent<AudioMessage>(LobbyMessageFlags.LOBBY_GAME_AUDIO_TRIGGER, OnReceived);

    void OnReceived(BaseUserInfo sender, AudioMessage sound)
    {
        if (sender != BasePlatformManager.Instance!.GetUserBaseInfo()) PlayAudioClip(sound.ClipName, broadcastToLobby: false);
    }

    internal static void ResetStatics() => Instance = null;
}
