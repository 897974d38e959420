namespace KZ.Data.Loading;

/// <summary>Data with networked templates, which are in the <see cref="NetObjectRegistery"/> while the data is in use.</summary>
public interface IDataRegister
{
    void Register();
    void Unregister();
}
