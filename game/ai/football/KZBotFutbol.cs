using KZ.NetworkedInput;
using Voriz;
using Wire;
using static KZ.Game.KZFutbolBots;
using static KZ.NetworkedInput.InputState;

namespace KZ.Game;

/// <summary>
/// Plays football for one bot. Like a person it uses the stick and the buttons of its bruiser, with ten decisions a second.
/// </summary>
public sealed class KZBotFutbol : Component
{
    /// <summary>The seconds between two decisions, the reach of a fight, and the distance from the goal within which it shoots.</summary>
    public const float INTERVALO_DECISION = 0.1f, DISTANCIA_PELEA = 1.8f, DISTANCIA_TIRO = 14;

    /// <summary>The buttons that are held, with the time at which each is released.</summary>
    readonly Dictionary<string, double> _soltarEn = new(4);

    Bot? _bot;
    InputState? _input;
    double _siguienteDecision, _siguienteGolpe, _siguientePatada;

    /// <summary>The stick and the run button of the last decision.</summary>
    Vector3 _direccion;
    bool _correr;

    /// <summary>Whether the left hand has thrown the last punch.</summary>
    bool _manoIzquierda;

    Vector3 _posicionAtascado;
    float _tiempoAtascado;

    /// <summary>The side on which the bot walks round the ball, 1 or -1.</summary>
    float _ladoRodeo = 1;

    public Actor Actor { get; private set; } = null!;

    static Dice Dice => Dice.Shared;

    public void Configurar(Bot bot)
    {
        _bot = bot;
        Actor = Get<Actor>()!;
        _input = Get<InputState>();
        _ladoRodeo = Dice.Chance(0.5f) ? -1 : 1;
        _siguienteDecision = Clock.Now + Dice.Range(0, INTERVALO_DECISION);
    }

    protected override void OnFrame()
    {
        if (!NetworkServer.active || Actor == null || _bot is null || !Actor.initialized) return;
        if (Actor.controlHandeler is not ControlHandeler_Human)
        {
            var facing = Actor.controlHandeler.direction;
            Actor.controlHandeler = new ControlHandeler_Human(Actor) { direction = facing != Vector3.Zero ? facing : Transform.Forward };
        }
        if (_input == null && (_input = Actor.inputHandler) == null) return;

        foreach (var (button, due) in _soltarEn)
            if (Clock.Now >= due && _soltarEn.Remove(button)) Mantener(button, false);
        if (Actor.actorState == Actor.ActorState.Dead || Clock.Now < _siguienteDecision) return;

        _siguienteDecision = Clock.Now + INTERVALO_DECISION;
        Decidir(_bot);
        _input.SetAnalogueInput(INPUT_HORIZONTAL_MOVEMENT, _direccion.X);
        _input.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, _direccion.Z);
        Mantener(INPUT_RUN, _correr && _direccion.LengthSquared() > 0.01f);
    }

    void Decidir(Bot bot)
    {
        _correr = false;
        _direccion = Vector3.Zero;
        if (Terminado) return;
        if (Actor.actorState == Actor.ActorState.Unconscious)
        {
            Pulsar(INPUT_JUMP, 0.08f);
            return;
        }

        var self = PosicionDe(Actor);
        if (Balon == null || Balon.HasPopped || Modo is not { BallInPlay: true })
        {
            IrA(self, bot.Casa, 0.8f, mayRun: false);
            Pelear(self, ball: null, aggressive: false);
            return;
        }

        var ball = Balon.Position;
        var chases = EsPerseguidor(bot, ball);
        if (chases) JugarBalon(bot, self, ball);
        else IrA(self, PosicionSinBalon(bot, ball), 1, mayRun: true);
        Pelear(self, ball, aggressive: chases);
        ComprobarAtasco(self);
    }

    /// <summary>
    /// Gets behind the ball, runs through it and kicks. A keeper aims away from its own goal, and others aim at the rivals'.
    /// </summary>
    void JugarBalon(Bot bot, Vector3 self, Vector3 ball)
    {
        var goal = Centro(PorteriaContraria(bot.Crew));
        var keeps = bot.Rol == Rol.Portero;
        var aim = (keeps ? DirectionTo(Centro(PorteriaPropia(bot.Crew)), ball, 0.00001f) : DirectionTo(ball, goal, 0.1f))
            ?? Transform.Forward;
        var distance = Distance(self, ball);
        var behind = Vector3.Dot(DirectionTo(self, ball, 0.01f) ?? aim, aim);

        if (distance >= 2.2f || behind <= 0.45f)
        {
            var goesRound = distance < 4 && behind < 0.1f;
            IrA(self, goesRound ? ball - aim * 1.6f + RightOf(aim) * (1.8f * _ladoRodeo) : ball - aim * 1.2f, 0.3f,
                mayRun: distance > 2.5f);
            return;
        }

        _direccion = DirectionTo(self, ball + aim * 1.5f, 0.1f) ?? aim;
        _correr = true;
        if (distance >= 1.6f || Clock.Now < _siguientePatada) return;
        var shoots = Distance(ball, goal) < DISTANCIA_TIRO && behind > 0.75f;
        if (!keeps && !shoots && (behind <= 0.6f || EnemigoMasCercano(self, 2.5f) == null)) return;
        _direccion = aim;
        _siguientePatada = Clock.Now + 0.9;
        Pulsar(INPUT_KICK, 0.15f);
    }

    /// <summary>
    /// The position of a bot that leaves the ball to others. A keeper stands between goal and ball, and the others behind the ball, on
    /// their wing.
    /// </summary>
    static Vector3 PosicionSinBalon(Bot bot, Vector3 ball)
    {
        var (goal, ahead, length) = PitchOf(bot.Crew);
        var wing = RightOf(ahead) * (Vector3.Dot(RightOf(ahead), ball - bot.Casa) > 0 ? -1 : 1);
        var place = bot.Rol == Rol.Portero
            ? goal + (DirectionTo(goal, ball, 0.1f) ?? ahead) * KeeperDistance(length)
            : ball + (wing * 0.12f - ahead * 0.15f) * length;
        return place with { Y = bot.Casa.Y };
    }

    /// <summary>Punches or grabs a rival nearby now and then, more often one at the ball.</summary>
    void Pelear(Vector3 self, Vector3? ball, bool aggressive)
    {
        if (Clock.Now < _siguienteGolpe || EnemigoMasCercano(self, DISTANCIA_PELEA).Live() is not { } enemy) return;
        var place = PosicionDe(enemy);
        var atBall = ball is { } at && Distance(place, at) < DISTANCIA_PELEA;
        _siguienteGolpe = Clock.Now + Dice.Range(0.4f, 0.8f);
        if (!Dice.Chance(atBall ? 0.75f : aggressive ? 0.45f : 0.25f)) return;

        if ((!atBall || _direccion == Vector3.Zero) && DirectionTo(self, place, 0.1f) is { } direction) _direccion = direction * 0.6f;
        if (!atBall && Dice.Chance(0.15f))
        {
            Pulsar(INPUT_GRAB_LEFT, 1.2f);
            Pulsar(INPUT_GRAB_RIGHT, 1.2f);
            _siguienteGolpe = Clock.Now + 2;
            return;
        }
        Pulsar(_manoIzquierda ? INPUT_GRAB_RIGHT : INPUT_GRAB_LEFT, 0.1f);
        _manoIzquierda = !_manoIzquierda;
    }

    Actor? EnemigoMasCercano(Vector3 self, float radius)
    {
        Actor? nearest = null;
        foreach (var other in Actor.CachedActors)
        {
            if (!Vivo(other) || other.IsLimp || other.crewID == -1 || other.crewID == _bot!.Crew) continue;
            if (other == Actor || other.ControlledBy == Actor.ControlledTypes.Animation) continue;
            var distance = Vector3.Distance(PosicionDe(other), self);
            if (distance < radius) (nearest, radius) = (other, distance);
        }
        return nearest;
    }

    /// <summary>Lets a bot that pushes the stick and gets nowhere hop, and try the other way round the ball.</summary>
    void ComprobarAtasco(Vector3 self)
    {
        if (_direccion.LengthSquared() >= 0.25f)
        {
            if ((_tiempoAtascado += INTERVALO_DECISION) < 1.2f) return;
            if (Distance(_posicionAtascado, self) < 0.4f)
            {
                Pulsar(INPUT_JUMP, 0.3f);
                _ladoRodeo = -_ladoRodeo;
            }
        }
        (_tiempoAtascado, _posicionAtascado) = (0, self);
    }

    void IrA(Vector3 self, Vector3 place, float tolerance, bool mayRun)
    {
        var distance = Distance(self, place);
        _direccion = (DirectionTo(self, place, tolerance) ?? Vector3.Zero) * Math.Min(distance / 1.2f + 0.3f, 1);
        _correr = mayRun && distance > 3;
    }

    /// <summary>Presses a button for a while, unless it is held already.</summary>
    void Pulsar(string button, float seconds)
    {
        if (_soltarEn.TryAdd(button, Clock.Now + seconds)) Mantener(button, true);
    }

    // Writing the same value twice would erase the press.
    void Mantener(string button, bool down)
    {
        if (_input!.GetDigitalInput(button) != down) _input.SetDigitalInput(button, down, forceOverride: true);
    }
}
