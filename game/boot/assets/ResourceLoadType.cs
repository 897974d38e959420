namespace KZ.Data.Loading;

/// <summary>What a reference is loaded as; one of type <see cref="None"/> is only listed.</summary>
public enum ResourceLoadType { None, DataAsset, ObjectTemplate }
