/*
 * Converts costumes between their stored form and their wire form. A sender builds a NetCostume
 * from a CostumeSaveEntry and serialises it; a receiver deserialises it and calls
 * ExtractCostumeEntry, which passes the new entry through Checked. The cloud data and the articles
 * write themselves as nested parts without tags, so both directions must keep the same order.
 */
using Costumes;
using Voriz;
using Wire;

namespace KZ.Networking.Objects;

/// <summary>A costume on the wire.</summary>
public sealed class NetCostume : MessageBase
{
    public int Version = 1;
    public string Name = "";
    public Actor.Voice Voice;
    public NetCostumeCloudData CloudData = new();
    /// <summary>
    /// Starts empty, not null, so that a default instance can be serialised, with a count of 0.
    /// </summary>
    public NetCostumeArticle[] NetCostumeArticles = [];

    public NetCostume() { }

    /// <summary>Takes a stored costume over. One without a voice gets a random one here, so that all machines hear the same.</summary>
    public NetCostume(CostumeSaveEntry entry)
    {
        Version = entry.Version;
        Name = entry.Name;
        // The stored voice is a text, but the wire carries the enum's number; ExtractCostumeEntry
        // turns it back into text.
        Voice = Actor.GetVoiceFromString(entry.Voice);
        CloudData = new NetCostumeCloudData(entry.CloudData);
        NetCostumeArticles =
            [.. entry.CostumeSaveItemList.Select(static item => new NetCostumeArticle { ItemId = item.ItemId, ColorId = item.ColorId })];
    }

    /// <summary>Creates a stored costume, within its limits whatever a peer has sent.</summary>
    public CostumeSaveEntry ExtractCostumeEntry() => new CostumeSaveEntry
    {
        Version = Version,
        Name = Name,
        Voice = Actor.GetVoiceString(Voice) ?? "",
        CloudData = new CostumeCloudSaveLoad.CostumeCloudData(CloudData),
        CostumeSaveItemList =
            [.. NetCostumeArticles.Select(static article => new CostumeSaveEntry.CostumeSaveItem(article.ItemId, article.ColorId))],
    }.Checked();

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePackedUInt32((uint)Version);
        writer.Write(Name);
        writer.Write((int)Voice);
        CloudData.Serialize(writer);
        // The count takes two bytes, so it can express at most 65535 articles.
        writer.Write((ushort)NetCostumeArticles.Length);
        foreach (var article in NetCostumeArticles) article.Serialize(writer);
    }

    public override void Deserialize(NetworkReader reader)
    {
        Version = (int)reader.ReadPackedUInt32();
        Name = reader.ReadString();
        Voice = (Actor.Voice)reader.ReadInt32();
        CloudData = new NetCostumeCloudData();
        CloudData.Deserialize(reader);
        // The count goes through CheckCount before it sizes the array; keep that order, since the
        // number comes from the message.
        NetCostumeArticles = new NetCostumeArticle[reader.CheckCount(reader.ReadUInt16())];
        for (var i = 0; i < NetCostumeArticles.Length; i++)
        {
            // A new array of a class type holds only nulls, so each slot needs an object before it
            // can read itself.
            NetCostumeArticles[i] = new NetCostumeArticle();
            NetCostumeArticles[i].Deserialize(reader);
        }
    }
}

/// <summary>One article of a costume, with its colour.</summary>
public sealed class NetCostumeArticle : MessageBase
{
    public ushort ItemId, ColorId;

    public override void Serialize(NetworkWriter writer)
    {
        writer.WritePackedUInt32(ItemId);
        writer.WritePackedUInt32(ColorId);
    }

    public override void Deserialize(NetworkReader reader)
    {
        // The cast keeps the low 16 bits. Values from Serialize fit, as they began as ushort; a
        // received 65537 would become 1.
        ItemId = (ushort)reader.ReadPackedUInt32();
        ColorId = (ushort)reader.ReadPackedUInt32();
    }
}

/// <summary>The reference to a shared costume at the costume service.</summary>
public sealed class NetCostumeCloudData : MessageBase
{
    public string id = "", code = "", data = "", timestamp = "";

    public NetCostumeCloudData() { }

    /// <summary>
    /// A null reference, or a null text within it, becomes an empty string, so the four fields are
    /// not null after this constructor.
    /// </summary>
    public NetCostumeCloudData(CostumeCloudSaveLoad.CostumeCloudData? cloud)
    {
        id = cloud?.id ?? "";
        code = cloud?.code ?? "";
        data = cloud?.data ?? "";
        timestamp = cloud?.timestamp ?? "";
    }

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(id);
        writer.Write(code);
        writer.Write(data);
        writer.Write(timestamp);
    }

    public override void Deserialize(NetworkReader reader)
    {
        id = reader.ReadString();
        code = reader.ReadString();
        data = reader.ReadString();
        timestamp = reader.ReadString();
    }

    public override string ToString() => $"{{ id: {id}, code: {code}, data: {data}, timestamp: {timestamp} }}";
}
