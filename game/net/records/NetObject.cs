using Wire;

namespace Skein.Objects;

/// <summary>A value of the replicated model. A derived record writes its base's fields first, then its own.</summary>
public abstract class NetObject : MessageBase
{
    public abstract override string ToString();
}
