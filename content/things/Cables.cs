using KZ.Misc;
using KZ.Networking.Utils;
using Skein.StateSync.Routers;

namespace KZ.Content;

/// <summary>An end of a cable: a point in the world that is fixed to a body, or to the world itself.</summary>
public readonly record struct CableEnd(Vector3 Place, Body? Body = null);

/// <summary>Builds cables of yarn that carry things and can be punched through.</summary>
public static class Cables
{
    const float LinkMass = 20, LongestLink = 1.5f;

    static readonly Colour Wool = new(0.80f, 0.45f, 0.38f);

    /// <summary>
    /// Ties a straight cable between two ends. It snaps after three or four punches on one link, or when its load exceeds its strength.
    /// </summary>
    /// <remarks>The cable must not pass through a collider, except those of the bodies at its ends.</remarks>
    public static Cable Tie(string name, CableEnd top, CableEnd bottom, float strength = BreakForce.Solid, float health = 8,
        Colour? colour = null, float radius = 0.09f)
    {
        var root = new GameObject(name);
        var way = bottom.Place - top.Place;
        var links = new CableLink[Math.Max(2, (int)MathF.Ceiling(way.Length() / LongestLink))];
        var length = way.Length() / links.Length;
        var above = top.Body;
        for (var i = 0; i < links.Length; i++)
        {
            var link = new GameObject($"{name} {i + 1}", root.Transform);
            link.Transform.SetPose(top.Place + way * ((i + 0.5f) / links.Length), Maths.FromTo(-Vector3.UnitY, way));
            link.Add<CapsuleCollider>(shape => (shape.Radius, shape.Height) = (radius, length));
            var body = link.Add<Body>(static body =>
            {
                body.Mass = LinkMass;
                body.InertiaScale = new(10);
                body.Drag = 0.5f;
                body.SpinDrag = 2;
            });
            var upper = Ball(link, above, length / 2, strength);
            if (i == links.Length - 1) Ball(link, bottom.Body, -length / 2, BreakForce.Solid);
            link.Add<InteractableObject>(static record => record.damageModifier = InteractableObject.Damage.Ignore);
            link.Add<KZJointBreakPreventer>();
            link.Add<RigidbodySyncRouter>();
            links[i] = link.Add<CableLink>(wear =>
            {
                wear.Upper = upper;
                wear.MaxHealth = health;
                wear.MostPerHit = 0.34f;
            });
            if (!Application.Headless) Fraying.Add(link, length, radius, colour ?? Wool);
            above = body;
        }
        return root.Add<Cable>(cable => cable.Links = links);
    }

    static ConfigurableJoint Ball(GameObject link, Body? to, float height, float strength) => link.Add<ConfigurableJoint>(ball =>
    {
        ball.Connected = to;
        ball.Anchor = Vector3.UnitY * height;
        ball.BreakForce = strength;
        ball.MoveX = ball.MoveY = ball.MoveZ = JointMotion.Locked;
        ball.TurnX = ball.TurnY = ball.TurnZ = JointMotion.Free;
    });
}
