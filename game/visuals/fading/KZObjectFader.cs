using System.Runtime.CompilerServices;
using Voriz;

namespace KZ.Game.Tool;

/// <summary>
/// Fades the objects with a <see cref="KZFadeableObject"/> that lie between the camera and a bruiser. Each stage has one fader.
/// </summary>
public sealed class KZObjectFader : Component
{
    /// <summary>The camera to look from; null for the main one.</summary>
    public Camera? camara;

    /// <summary>The alpha of a hiding object, its change for each second, and the real seconds between two checks.</summary>
    public float alphaOculto = 0.25f, velocidad = 5, intervalo = 0.1f;

    /// <summary>
    /// The radius of the sphere cast, the distance from the chest at which it ends, and the distance from the chest within which nothing
    /// fades.
    /// </summary>
    public float radio = 0.35f, margenObjetivo = 0.6f, distanciaProtegida = 1.2f;

    /// <summary>Whether objects that a bruiser holds stay opaque, and whether bots count as bruisers.</summary>
    public bool protegerAgarres = true, incluirIA = true;

    public int maxObjetivos = 8, capas = ~0;

    readonly RayHit[] _impactos = new RayHit[32];
    readonly List<KZFadeableObject> _activos = new(32);

    /// <summary>
    /// The fadeable object of each collider. The references are weak, or an endless match would keep every destroyed collider.
    /// </summary>
    readonly ConditionalWeakTable<Collider, KZFadeableObject?> _cache = [];

    int _marca;
    double _proxima;

    /// <summary>The number of objects that are faded or fading back in.</summary>
    public int Desvanecidos => _activos.Count;

    /// <summary>Looks for the objects that hide a bruiser now.</summary>
    public void Comprobar()
    {
        if ((camara.Live() ?? Camera.Main).Live() is not { } camera) return;
        _marca++;
        var targets = 0;
        foreach (var actor in Actor.CachedActors)
        {
            if (targets >= maxObjetivos) return;
            if (actor == null || actor.actorState == Actor.ActorState.Dead || actor.IsAI && !incluirIA) continue;
            if (actor.bodyHandeler.Live() is not { } body || (body.Chest?.PartTransform).Live() is not { } chest) continue;
            targets++;
            if (protegerAgarres)
            {
                Proteger(body.leftGrabRigidbody, body.leftGrabJoint);
                Proteger(body.rightGrabRigidbody, body.rightGrabJoint);
            }
            Cast(camera.Transform.Position, chest.Position);
        }
    }

    /// <summary>Moves the alpha of each listed object towards its target.</summary>
    public void Animar(float dt)
    {
        for (var i = _activos.Count - 1; i >= 0; i--)
        {
            var thing = _activos[i];
            if (thing == null)
            {
                _activos.RemoveAt(i);
                continue;
            }
            var hides = thing.Enabled && thing.marca == _marca && thing.protegido != _marca;
            var target = hides ? alphaOculto : 1;
            if (MathF.Abs(thing.alpha - target) >= Math.Max(1e-6f * Math.Max(thing.alpha, target), 8 * float.Epsilon))
            {
                thing.Aplicar(thing.alpha = Maths.MoveTowards(thing.alpha, target, velocidad * dt));
            }
            else if (target == 1)
            {
                thing.activo = false;
                _activos[i] = _activos[^1];
                _activos.RemoveAt(_activos.Count - 1);
            }
        }
    }

    /// <summary>Keeps an object that a hand holds opaque until the next check.</summary>
    public void Proteger(Body? held, Joint? grip)
    {
        if (grip == null || held == null) return;
        var thing = held.Get<Collider>() is { } own ? Buscar(own) : held.GetInParents<KZFadeableObject>();
        if (thing != null) thing.protegido = _marca;
    }

    /// <summary>The fadeable object that a collider belongs to, or null.</summary>
    public KZFadeableObject? Buscar(Collider? collider)
    {
        if (collider == null) return null;
        if (!_cache.TryGetValue(collider, out var thing)) _cache.Add(collider, thing = collider.GetInParents<KZFadeableObject>());
        return thing;
    }

    protected override void OnFrame()
    {
        if (Clock.RealNow >= _proxima)
        {
            _proxima = Clock.RealNow + intervalo;
            Comprobar();
        }
        Animar(Clock.RealDelta);
    }

    protected override void OnDisabled()
    {
        foreach (var thing in _activos)
        {
            if (thing == null) continue;
            thing.alpha = 1;
            thing.activo = false;
            thing.Aplicar(1);
        }
        _activos.Clear();
    }

    void Cast(Vector3 eye, Vector3 chest)
    {
        var length = Vector3.Distance(eye, chest) - margenObjetivo;
        if (length <= 0.01f) return;
        var hits = _impactos.AsSpan(0, Physics.SphereCast(eye, radio, chest - eye, _impactos, length, capas));
        foreach (var hit in hits)
        {
            if (hit.Distance <= 0 || Vector3.Distance(hit.Point, chest) < distanciaProtegida) continue;
            if (Buscar(hit.Collider).Live() is not { } thing || thing.marca == _marca) continue;
            thing.marca = _marca;
            if (!thing.activo) _activos.Add(thing);
            thing.activo = true;
        }
        hits.Clear();
    }
}
