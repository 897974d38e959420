namespace Brightquill.Scripts.Audio.ScriptableObjects;

/// <summary>A sound effect as an asset.</summary>
public sealed class SoundEffectScriptable : Asset
{
    public readonly SoundEffectData SoundEffectData = new();

    public void Play(Vector3 position, Transform? transform) => SoundEffectData.Play(position, transform);
}
