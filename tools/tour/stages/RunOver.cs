/*
 * Hooks the traffic's event so that each truck it sends out gets a Bumper, which reports the joke
 * when the truck touches an actor at or above its own threshold speed.
 */
using KZ.Content;
using KZ.Stages.Street;
using Voriz;

namespace KZ.Tour;

/// <summary>The street's joke: a truck runs into somebody, fast enough to hurt.</summary>
sealed class RunOver() : StageCount(StreetsRemake.Key, "a truck hits somebody")
{
    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        Find.First<KZStreetTrafico>()!.OnVehiculoSale += truck => truck.Add<Bumper>().Hit = Happened;
    }

    sealed class Bumper : Component
    {
        /// <summary>
        /// Set straight after Add in RoundBegan, because OnContactBegan calls it without a test for
        /// null.
        /// </summary>
        public Action Hit { get; set; } = null!;

        protected override void OnContactBegan(Contact contact)
        {
            var truck = Get<KZCamionTrafico>()!;
            if (truck.Velocidad >= truck.velocidadAtropello && contact.Other.GetInParents<Actor>() != null) Hit();
        }
    }
}
