/// <summary>Tilts a panel slightly at random, each time <see cref="run"/> is set.</summary>
public sealed class RotatePanelOnStart : Decoration
{
    const float Askew = 2;

    public bool run;

    protected override void OnFrame()
    {
        if (!run) return;
        run = false;
        Transform.LocalRotation *= Maths.FromEuler(0, Dice.Range(-Askew, Askew), Dice.Range(-Askew, Askew));
    }
}
