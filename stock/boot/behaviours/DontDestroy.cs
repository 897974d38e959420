/// <summary>Keeps its object across scenes, unless that is a second input manager.</summary>
public sealed class DontDestroy : Component
{
    protected override void OnCreated()
    {
        if (Find.AllByTag("Input Manager").Count > 1) GameObject.Destroy();
        else GameObject.KeepAcrossScenes();
    }
}
