/*
 * Hosts a room on a stage with one guest, lets one bruiser do a feat and compares the achievement
 * codes that reached the host with those that reached the guest. Do turns a feat's code into the
 * acts that earn it: damage to three cables, or a visit to one or more places. The host's handler
 * is registered before the feat, so that an award at the host is collected too.
 */
using KZ.Content;
using KZ.Misc;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Networking.Utils;
using KZ.Show;
using Tests.game.props;
using Tests.game.session;
using Voriz;
using static KZ.Content.Billboard;

namespace Tests.content.kit;

public sealed class AwardTests : SessionTest
{
    [Theory]
    [InlineData(Ring.Key, "ACHIEVEMENT_BACK_FOR_MORE", true)]
    [InlineData(Billboard.Key, "ACHIEVEMENT_LOOSE_ENDS", false)]
    [InlineData(Billboard.Key, "ACHIEVEMENT_GRAND_TOUR", false)]
    public void A_feat_in_a_room_is_awarded_once_and_on_its_doers_machine_only(string stage, string feat, bool byHost)
    {
        HostRoomOn(stage);
        List<string> atHost = [];
        Skein.Messaging.NetMessenger.RegisterFromServerHandler<NetAchievementMessage>(
            MessageCodes.NET_ACHIEVEMENT_UNLOCK, (message, _) => atHost.Add(message.achievementCode));
        var guest = BeginRound(players: 1);

        // Connection 0 is the host's own player. Single throws unless exactly one bruiser fits,
        // which is why the round has one player on each machine.
        Do(feat, KZNetUtils.GetActor(Bruisers.Single(player => (player.ConnectionId == 0) == byHost))!);
        Seconds(3);
        var atGuest = guest.Heard<NetAchievementMessage>(MessageCodes.NET_ACHIEVEMENT_UNLOCK).ConvertAll(static one => one.achievementCode);
        // The whole list is compared, so a second award of the same feat fails as well as a
        // missing one.
        Assert.Equal([feat], byHost ? atHost : atGuest);
        Assert.Empty(byHost ? atGuest : atHost);
    }

    static void Do(string feat, Actor doer)
    {
        if (feat == "ACHIEVEMENT_LOOSE_ENDS")
            foreach (var stay in (int[])[1, 3, 6]) Find.All<Cable>()[stay].Links[1].Damage(100, doer);
        else if (feat == "ACHIEVEMENT_GRAND_TOUR") Visit(new(-6.6f, Level, -2), new(0, Lid, 0), new(6.6f, Level, -2));
        else Visit(new(0, 0, -5.1f), default);

        void Visit(params Vector3[] places)
        {
            foreach (var place in places)
            {
                // The steps after each move let the stage notice the doer there before the next
                // place is taken.
                doer.Put(place);
                Steps(5);
            }
        }
    }
}
