namespace KZ.Core;

static class CameraHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            CMTargetGroupPool.ResetStatics,
            CMTargetGroupHandler.ResetStatics,
            CMVcamTargeter.ResetStatics,
        ],
    };
}
