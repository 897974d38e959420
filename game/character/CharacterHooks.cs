/*
 * Hands over the static resets as delegates; reading All runs none of them and builds a new Hooks.
 */
using Voriz;

namespace KZ.Core;

static class CharacterHooks
{
    public static Hooks All => new()
    {
        StaticResets =
        [
            KZMovementTuning.ResetStatics,
            Actor.ResetStatics,
            ActorManager.ResetStatics,
            VoiceTag.ResetStatics,
            BodyHandeler.ResetStatics,
        ],
    };
}
