namespace Voriz;

partial class Actor
{
    /// <summary>The push volumes that have started on the server. A bruiser registers itself with them when it is enabled.</summary>
    public static class PushVolumeCacher
    {
        public static List<PushVolume> Volumes { get; } = [];

        public static void RegisterPushVolume(PushVolume volume) => Volumes.Add(volume);

        public static void DeregisterPushVolume(PushVolume volume) => Volumes.Remove(volume);
    }
}
