using System.Text.Json.Serialization;

namespace Lumbervane;

/// <summary>A dictionary for a store that knows only arrays. The store calls the two hooks round its work, as JSON does.</summary>
public class SerialisableDictionary<TK, TV> : IJsonOnSerializing, IJsonOnDeserialized where TK : notnull
{
    /// <summary>The stored form; null once the dictionary has been built from it.</summary>
    public TK[]? keys;

    public TV[]? vals;

    /// <summary>Builds the dictionary at once after a load, not at the first use.</summary>
    public bool autoReconstruct = true;

    Dictionary<TK, TV>? dict_;

    /// <summary>A new object after each save or copy: don't keep it.</summary>
    [JsonIgnore]
    public Dictionary<TK, TV> dict
    {
        get
        {
            Reconstruct();
            return dict_!;
        }
    }

    [JsonIgnore]
    public bool unconstructed => keys is not null || dict_ is null;

    /// <summary>A repeated key throws, and the stored form stays.</summary>
    public void Reconstruct()
    {
        if (unconstructed)
        {
            dict_ = (keys ?? []).Zip(vals ?? []).ToDictionary();
            keys = null;
            vals = null;
        }
    }

    public void BeforeStoring()
    {
        if (!unconstructed && dict_!.Count > 0) (keys, vals) = ([.. dict_.Keys], [.. dict_.Values]);
    }

    public void AfterLoading()
    {
        if (autoReconstruct) Reconstruct();
    }

    void IJsonOnSerializing.OnSerializing() => BeforeStoring();
    void IJsonOnDeserialized.OnDeserialized() => AfterLoading();
}
