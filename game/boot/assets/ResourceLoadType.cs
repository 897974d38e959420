namespace KZ.Data.Loading;

/// <summary>The type as which an asset is loaded; <see cref="None"/> for one that is only listed.</summary>
public enum ResourceLoadType { None, DataAsset, ObjectTemplate }
