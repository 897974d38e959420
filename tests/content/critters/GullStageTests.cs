/*
 * Checks the gulls' node network on three stages against the solid geometry. Casts along the links
 * show that movement nodes reach their neighbours, and that perches and drops reach the network
 * through their closest movement node. Rays downwards then tell perches from drops.
 */
using KZ.Content;
using KZ.Game.Critters;
using KZ.Gamemodes;
using Tests.game.rules;

namespace Tests.content.critters;

public sealed class GullStageTests : MatchTest
{
    [Theory]
    [InlineData(Billboard.Key)]
    [InlineData(BigWheel.Key)]
    [InlineData(Containers.Key)]
    public void Gulls_have_free_lines_between_all_their_nodes_ground_under_their_perches_and_none_under_their_drops(string key)
    {
        Play(key, GameModeEnum.Melee, players: 2);
        var flock = Find.First<CritterEscalationManager>()!;
        var solid = Layers.Mask("Default");
        Assert.All(flock.movementNodes!, node =>
        {
            // A node holds a weight for every other node, so a smaller count means that a part of
            // the network is cut off.
            Assert.Equal(flock.movementNodes!.Length - 1, node!.pathWeights.Count);
            Assert.All(node.adjacentNodes!, next => AssertFree(node, next));
        });
        Assert.All(flock.idleNodes!.Concat(flock.dropNodes!), end =>
            AssertFree(end!, flock.RequestClosestMovementNode(end!.Transform.Position)!));
        Assert.All(flock.idleNodes!, perch => Assert.True(Physics.Ray(perch!.Transform.Position, -Vector3.UnitY, out _, 1, solid)));
        // A perch needs ground within one unit, while a drop must have none within four.
        Assert.All(flock.dropNodes!, drop => Assert.False(Physics.Ray(drop!.Transform.Position, -Vector3.UnitY, out _, 4, solid)));
        Assert.Contains(InteractableObjectManager.Instance.targetsForCritters, static record => record.actor == null);

        void AssertFree(MovementNode from, MovementNode to)
        {
            // A ball of radius 0.25 is cast instead of a ray, so that gaps too narrow for it count
            // as blocked. The message names what stood in the way.
            var (start, way, hits) = (from.Transform.Position, to.Transform.Position - from.Transform.Position, new List<RayHit>());
            Physics.SphereCast(start, 0.25f, way, hits, way.Length(), solid);
            Assert.True(hits.Count == 0, $"{string.Join(' ', hits.Select(static hit => hit.Collider.Name))}: {start} to {start + way}");
        }
    }
}
