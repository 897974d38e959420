/*
 * Indexes the rig's part array and its table of object names.
 */
namespace Voriz;

/// <summary>The parts of a bruiser.</summary>
public enum BodyEnum
{
    /// <summary>
    /// Order matters: loops take Head to Spring as the parts with bodies.
    /// </summary>
    Any, Root, Head, Chest, Waist, Stomach, Hips, Crotch,
    LeftArm, LeftForarm, LeftHand, LeftThigh, LeftLeg, LeftFoot,
    RightArm, RightForarm, RightHand, RightThigh, RightLeg, RightFoot,
    Ball, Spring, MeshHead, MeshBody, Agent, CameraTarget,
}
