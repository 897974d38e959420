using static VoiceTag;

namespace Tests.game.core;

public class TagTests : EngineTest
{
    [Fact]
    public void The_nearest_tagged_object_is_found()
    {
        var onlooker = new GameObject("onlooker").Transform;
        var ahead = At(0, 0, 4);
        var behind = At(0, 0, -2);
        var silent = At(0, 0, 1);
        SetVoiceTag(ahead, VoiceType.VoiceLaugh);
        SetVoiceTag(behind, VoiceType.VoiceMeh);
        SetVoiceTag(silent, VoiceType.None);

        Assert.Same(behind, GetClosestVoiceTag(Vector3.Zero, out var type));
        Assert.Equal(VoiceType.VoiceMeh, type);
        Assert.Same(ahead, GetClosestVoiceTagInFov(onlooker, 90, out _));
        SetVoiceTag(At(0, 0, 2), VoiceType.VoiceVert);
        Assert.Same(behind, GetClosestVoiceTag(Vector3.Zero, out _));

        behind.Destroy();
        SetVoiceTag(ahead, VoiceType.VoiceBreak);
        Assert.NotSame(ahead, GetClosestVoiceTag(Vector3.Zero, out _));
        Assert.Same(ahead, GetClosestVoiceTag(new Vector3(0, 0, 9), out type));
        Assert.Equal(VoiceType.VoiceBreak, type);
        RemoveVoiceObject(ahead);
        Assert.NotSame(ahead, GetClosestVoiceTag(new Vector3(0, 0, 9), out type));
        Assert.Equal(VoiceType.VoiceVert, type);

        static GameObject At(float x, float y, float z) => new("thing") { Transform = { Position = new Vector3(x, y, z) } };
    }
}
