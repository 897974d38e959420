namespace KZ.Show;

/// <summary>Runs a show scene's routine once the scene stands.</summary>
sealed class Playing : Component
{
    IEnumerator<Wait> routine = null!;

    public static void Begin(IEnumerator<Wait> routine) => new GameObject("Playing").Add<Playing>(playing => playing.routine = routine);

    protected override void OnStarted() => Run(routine);
}
