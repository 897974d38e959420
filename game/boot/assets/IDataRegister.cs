namespace KZ.Data.Loading;

/// <summary>Data that holds networked templates, and enters them into <see cref="NetObjectRegistery"/> while it is in use.</summary>
public interface IDataRegister
{
    void Register();
    void Unregister();
}
