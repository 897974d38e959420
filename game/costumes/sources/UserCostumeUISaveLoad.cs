using KZ.Data;
using KZ.UI;
using LV.CorePlatform;

namespace Costumes;

/// <summary>
/// The players' own costumes. Keeps the pool in step with the saved ones, and every player in the costume that they chose.
/// </summary>
public sealed class UserCostumeUISaveLoad : CostumeUISaveLoad
{
    static CostumeSaveLoad Store => SaveLoad.I!.CostumeSaveLoad;
    static CostumePool Pool => CostumePool.I!;

    public override int GetMaxSaves() => CostumeSaveDatabase.MAX_SAVES;
    public override List<CostumeSaveEntry> GetCostumeSaveList() => Store.GetCostumeSaveList();
    public override CostumeSaveEntry? GetCostumeSaveAtIndex(int index) => Store.GetCostumeSaveAtIndex(index);

    public override int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry)
    {
        var saved = Store.Count;
        var choices = Pool.CostumeCount;
        if (Store.SetCostumeSaveAtIndex(index, entry) is not { } place) return null;
        // An index that the store does not have appends the costume.
        if (place < saved)
        {
            Pool.UpdateUserCostumeAt(place, entry);
            return place;
        }
        Pool.AddUserCostumeSaveAt(place, entry);
        MoveChoices(choices, chosen => chosen >= place ? chosen + 1 : chosen);
        return place;
    }

    /// <summary>Deletes a costume. Players who had chosen it get the first preset.</summary>
    public override void DeleteCostumeSaveAtIndex(int index)
    {
        if (index < 0 || index >= Store.Count) return;
        var choices = Pool.CostumeCount;
        Pool.DeleteUserCostumeAt(index);
        Store.DeleteCostumeSaveAtIndex(index);
        MoveChoices(choices, chosen => chosen == index ? Pool.UserCostumeCount : chosen > index ? chosen - 1 : chosen);
    }

    public override void CloudLoadCostume(string code, Action<bool, CostumeSaveEntry?> callback) => Store.CloudLoadCostume(code, callback);

    public override void CloudSaveCostumeAtIndex(int? index, CostumeSaveEntry entry, Action<bool> callback) =>
        Store.CloudSaveCostumeAtIndex(index, entry, callback);

    public override void DeleteCloudSaveAtIndex(int index) => Store.DeleteCloudSaveAtIndex(index);

    static void MoveChoices(int countBefore, Func<int, int> moved)
    {
        if (LobbyParts.Local.Live() is not { } players || !PrefManager.Initialised) return;
        foreach (var player in players.PlayerInfo) player.CostumeIndex = moved(Math.Max(player.CostumeIndex, 0) % Math.Max(countBefore, 1));
        // The settings are written at once, like the costumes, because the two files belong together.
        PrefManager.SaveData();
        BasePlatformManager.Instance.Live()?.SendSavedData();
    }
}
