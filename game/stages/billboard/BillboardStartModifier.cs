/*
 * Holds a billboard's panels, materials and chances as plain fields, while its methods have empty
 * bodies and its network overrides transfer nothing.
 */
using Wire;

namespace KZ.Stages.Billboard;

/// <summary>Settings of a billboard's panels. Networked, but without behaviour or messages.</summary>
public sealed class BillboardStartModifier : NetworkBehaviour
{
    public float EscalationFactor;
    public Curve? TestCurve;
    public List<Material> boardMaterials = [];
    public List<MeshRenderer> boardPanels = [];
    public float HidePanelChance, FixedBoardChance;
    public int SelectedMaterial, RandomSeed;

    /// <summary>
    /// Assignments are discarded; the value read here changes only through the RandomSeed field.
    /// </summary>
    public int NetworkRandomSeed
    {
        get => RandomSeed;
        set { }
    }

    public override int GetNetworkChannel() => 1;
    public override float GetNetworkSendInterval() => 0;
    /// <summary>
    /// Nothing is written here and OnDeserialize reads nothing; the two must stay matched, so a
    /// value added to one needs its counterpart in the other.
    /// </summary>
    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;
    public override void OnDeserialize(NetworkReader reader, bool initialState) { }

    public void RunStartModifier() { }
    public void SetSelectedMaterial(int index) { }
    public void SetRandomSeed(int seed) { }
    public void DropRandomPanel() { }
    public void DropPanel(MeshRenderer panel) { }
    public void DropPanelByID(int id) { }
}
