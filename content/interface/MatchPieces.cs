using KZ.Core;
using KZ.Core.UI;
using KZ.UI.CoinScreen;

namespace KZ.Content.Interface;

/// <summary>The pieces of the interface that a session's client asks for; none of them shows anything yet.</summary>
static class MatchPieces
{
    public static void Register()
    {
        GlobalObject.Hang("Coin screen",
            static node => node.GetInParents<Global>(inactive: true)!.CoinScreenHandler = node.Add<CoinScreenHandler>());
        Assets.Register("NameBar", static () => new GameObject("NameBar").Add<NameBarHandler>().GameObject, UIDirector.CacheLabel);
        foreach (var key in new[] { "Coinboard", "VoipUI" }) Assets.Register(key, () => new GameObject(key), UIDirector.CacheLabel);
    }
}
