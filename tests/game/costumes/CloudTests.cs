/*
 * Checks how costumes are shared with a web service and fetched by their code, against a
 * CostumeService on the loopback address. The constructor writes that address into the
 * preferences, where the store looks it up. Share and Fetch start a request and run frames until
 * the callback has come, so the tests read as if the calls were synchronous. The service's
 * Requests show what was really sent, and Forced replaces its own answers.
 */
using Costumes;
using KZ.Data;

namespace Tests.game.costumes;

public sealed class CloudTests : CostumeTest
{
    readonly CostumeService service = new();

    /// <summary>
    /// The field initialiser starts the service before the base constructor runs; the preference is
    /// written after it, when the platform and the pool are up.
    /// </summary>
    public CloudTests() => PrefManager.Write(CostumeCloudSaveLoad.AddressSetting, service.Address);

    /// <summary>
    /// Each use builds a new entry, so a test that changes one does not touch the next.
    /// </summary>
    static CostumeSaveEntry Lion => new([5, 2], includesColorIds: true) { Name = "Löwe?>>", Voice = "DOF" };
    static string Data => JsonBase64Serialize.Serialize(Lion);

    /// <summary>
    /// The 500 and the overlong answer carry a well-formed record, so the status or the length
    /// alone must condemn them. The data of "no costume" is a text that deserialises to null.
    /// </summary>
    public static TheoryData<string, int, string, CloudFailure> BadAnswers => new()
    {
        { "unknown", 404, "", CloudFailure.UnknownCode },
        { "broken", 500, CostumeService.Record("a", "code", Data), CloudFailure.BadAnswer },
        { "redirect", 307, "", CloudFailure.BadAnswer },
        { "garbage", 200, "<html>", CloudFailure.BadAnswer },
        { "no object", 200, "[1]", CloudFailure.BadAnswer },
        { "no costume", 200, CostumeService.Record("a", "code", "bnVsbA=="), CloudFailure.BadAnswer },
        { "no code", 200, CostumeService.Record("a", "<b>!", Data), CloudFailure.BadAnswer },
        { "too long", 200, CostumeService.Record("a", "code", Data), CloudFailure.BadAnswer },
    };

    public override void Dispose()
    {
        service.Dispose();
        base.Dispose();
    }

    static CloudFailure Share(int index)
    {
        bool? shared = null;
        Store.CloudSaveCostumeAtIndex(index, Store.GetCostumeSaveAtIndex(index)!, well => shared = well);
        CostumeService.Await(() => shared is not null);
        // The flag given to the callback and the failure kept by the store must tell the same
        // story.
        Assert.Equal(shared, Store.LastCloudFailure == CloudFailure.None);
        return Store.LastCloudFailure;
    }

    static (CloudFailure, CostumeSaveEntry?) Fetch(string code)
    {
        (CloudFailure, CostumeSaveEntry?)? answer = null;
        // The failure is read within the callback, where it still belongs to this request.
        Store.CloudLoadCostume(code, (_, entry) => answer = (Store.LastCloudFailure, entry));
        CostumeService.Await(() => answer is not null);
        return answer!.Value;
    }

    [Fact]
    public void A_costume_is_shared_updated_under_its_code_and_fetched_without_the_right_to_overwrite_it()
    {
        Store.SetCostumeSaveAtIndex(null, Lion);
        Assert.Equal(CloudFailure.None, Share(0));
        // The new entry has no cloud data of its own. The second request still goes to id/1, so
        // the id must stay with the place in the list.
        Store.SetCostumeSaveAtIndex(0, new CostumeSaveEntry(Lion) { Name = "Leo" });
        Assert.Equal(CloudFailure.None, Share(0));
        var (_, fetched) = Fetch("code1");

        Assert.Equal(["POST /zoo/new_costume_post", "POST /zoo/update_costume_post/id%2F1", "GET /zoo/get_costume/bycode/code1"],
            service.Requests.Select(static request => request.Line));
        // The service URL-decodes the form, so the texts are equal only if the sender has escaped
        // characters such as plus.
        Assert.Equal(Data, service.Requests.First().Costume);
        // Whoever fetches the costume must not learn the code from its data.
        Assert.DoesNotContain("code1", Base64Util.Base64Decode(service.Requests.ElementAt(1).Costume));
        Assert.True(Lion.Match(fetched));
        // Without cloud data, sharing the fetched costume would make a new record instead of
        // changing this one.
        Assert.Equal(("Leo", "DOF", null), (fetched!.Name, fetched.Voice, fetched.CloudData));

        // Neither this code nor the file address below may lead to a request, so the count stays
        // at three.
        Assert.Equal((CloudFailure.UnknownCode, null), Fetch("../code1"));
        PrefManager.Write(CostumeCloudSaveLoad.AddressSetting, "file:///etc");
        Assert.Equal(CloudFailure.NoService, Share(0));
        Assert.Equal(3, service.Requests.Count);
    }

    [Fact]
    public void Nine_are_shared_at_a_time_and_a_code_finds_its_costume_when_the_list_has_moved()
    {
        for (var i = 0; i < 11; i++) Store.SetCostumeSaveAtIndex(null, Lion);
        // Indexes 3 to 10 take the codes code1 to code8, which leaves one place.
        for (var i = 3; i < 11; i++) Share(i);
        var answered = false;
        Store.CloudSaveCostumeAtIndex(2, Lion, _ => answered = true);
        // The ninth has not been answered yet, but it already counts towards the limit.
        Assert.Equal(CloudFailure.TooManyShared, Share(1));
        // The list moves up while the answer is under way: the costume sent from index 2 is at
        // index 1 when code9 arrives.
        Store.DeleteCostumeSaveAtIndex(0);
        CostumeService.Await(() => answered);
        Assert.Equal("code9", Store.GetCostumeSaveAtIndex(1)!.CloudData!.code);

        // At the limit a new costume is refused, while one that has a code can still be updated.
        // Deleting that record frees a place for the other.
        Assert.Equal((CloudFailure.TooManyShared, CloudFailure.None), (Share(0), Share(1)));
        Store.DeleteCloudSaveAtIndex(1);
        Assert.Equal(CloudFailure.None, Share(0));
    }

    [Fact]
    public void A_costume_that_the_service_has_lost_is_shared_anew()
    {
        // The service knows no number 7 and answers 404, upon which the store posts the costume as
        // a new one.
        Store.SetCostumeSaveAtIndex(null, new CostumeSaveEntry(Lion) { CloudData = new() { id = "id/7", code = "code7" } });
        Assert.Equal(CloudFailure.None, Share(0));
        Assert.Equal("code1", Store.GetCostumeSaveAtIndex(0)!.CloudData!.code);
    }

    [Theory]
    [MemberData(nameof(BadAnswers))]
    public void A_bad_answer_is_named_and_changes_nothing(string what, int status, string body, CloudFailure failure)
    {
        // PadRight adds spaces, which JSON allows at the end, so the length, one character over 64
        // KiB, is all that is wrong.
        service.Forced = (status, what == "too long" ? body.PadRight(64 * 1024 + 1) : body);
        Store.SetCostumeSaveAtIndex(null, Lion);
        Assert.Equal((failure, null), Fetch("code"));
        // A 404 means an unknown code when fetching, but a bad answer when a new costume is
        // posted.
        Assert.Equal(CloudFailure.BadAnswer, Share(0));
        Assert.Null(Store.GetCostumeSaveAtIndex(0)!.CloudData);
        // One request for the fetch and one for the share: the redirect to / was not followed.
        Assert.Equal(2, service.Requests.Count);
    }

    [Fact]
    public void A_silent_service_is_given_up_after_ten_seconds_and_a_missing_one_at_once()
    {
        service.Forced = (0, "");
        var answers = new List<CloudFailure>();
        Store.CloudLoadCostume("code", (_, _) => answers.Add(Store.LastCloudFailure));
        // Waiting for the request takes frames of a millionth of a second, so hardly any of the
        // ten seconds is used up before the count starts.
        CostumeService.Await(() => !service.Requests.IsEmpty);
        Seconds(9.5);
        Assert.Empty(answers);
        Seconds(3);
        Assert.Equal([CloudFailure.NoConnection], answers);

        // With the listener closed the connection fails by itself. Fetch runs such short frames
        // that the time limit cannot be what ends it.
        service.Dispose();
        Assert.Equal((CloudFailure.NoConnection, null), Fetch("code"));
    }
}
