namespace Audio;

/// <summary>Keeps a music object, tagged "Music", playing while its stage is loaded again and again.</summary>
public sealed class IgnoreRestarts : Component
{
    public string startLevel = "";
    public GlobalManager? globalManager;
    public AudioSource? source;

    protected override void OnStarted()
    {
        if (Find.AllByTag("Music").Count > 1)
        {
            GameObject.Destroy();
            return;
        }
        (startLevel, globalManager) = (Scenes.Active.Name, GlobalManager.I);
        GameObject.KeepAcrossScenes();
        if (VolumeLevels.kMusicEnabled) source.Live()?.Play();
    }

    protected override void OnFrame()
    {
        if (Scenes.Active.Name != startLevel) GameObject.Destroy();
    }
}
