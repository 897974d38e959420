/*
 * Looks up one preset, waits until its pieces have grown, and dresses each actor in it 0.1 s after
 * that actor's setup.
 */
using Costumes;
using Voriz;

namespace KZ.Show;

/// <summary>The living poses with everybody in one costume.</summary>
public sealed class DressedPoses : Poses
{
    public override string Name => "poses-dressed";
    public override string Shows => "the poses of living bruisers in a costume; -preset NAME";

    public override void Build()
    {
        base.Build();
        var pool = CostumePool.I!;
        // Takes the word after "-preset", or KEEPER if the option or its value is missing.
        var name = Application.Arguments.SkipWhile(static word => word != "-preset").ElementAtOrDefault(1) ?? "KEEPER";
        var costume = pool.m_CostumePresetDatabase!.GetCostumeByPresetName(name) ?? throw new ArgumentException($"No preset is called {name}.");
        Task.WaitAll(costume.CostumeSaveItemList.Select(item => pool.CostumeDatabase!.GetCostumeObjectWithID(item.ItemId)!.Grow()));
        Actor.OnActorSetup += actor => actor.Later(() =>
        {
            // Cloth is the skin colour darkened, so a channel of 0.5 becomes 0.39; alpha is set to
            // 1 whatever the product gave.
            actor.CostumeColor = (actor.primaryColor * 0.78f).WithAlpha(1);
            actor.CostumeCompRef!.SetCostumeSeq(costume);
        }, 0.1f);
    }
}
