namespace KZ.Online;

/// <summary>Makes the components of which there is one for the whole run.</summary>
static class Persistent
{
    public static T Make<T>(string name) where T : Component, new()
    {
        var node = new GameObject(name);
        node.KeepAcrossScenes();
        return node.Add<T>();
    }
}
