/*
 * Names two states of pressure; a field left unset is Normal.
 */
namespace KZ.Stages.Chute;

public enum PressureState { Normal, OverPressure }
