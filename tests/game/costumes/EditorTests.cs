/*
 * Checks the costume list and editor as a player uses them: by pad, keyboard and mouse, from the
 * title screen to the saved file. AtList fills the store and opens the list, Go presses buttons
 * and waits for a page, and Presses stays where it is. Signs that stand for no button are skipped,
 * so the spaces merely group the presses. What is worn is read from the editor's actor, what is
 * saved from the page's store, and messages from the notice line. Restart shows what has really
 * reached the disk.
 */
using Costumes;
using KZ.Menu;
using KZ.Show;
using KZ.UI;
using KZ.UI.Widgets;
using Tests.game.menus;
using Tests.game.ui;
using Voriz;

namespace Tests.game.costumes;

/// <summary>The page "Costumes", by the buttons of a made-up pad.</summary>
public sealed class EditorTests : LocalTest
{
    const ushort LionHood = 5;
    const string List = "Costume list", Editing = "Costume editor";

    static CostumeCustomization Editor => Find.First<CostumeCustomization>()!;
    static CostumeSaveEntry Worn => Editor.actorInstance!.Costume!;
    /// <summary>
    /// The store is looked for among inactive objects too, so it is found when its page is not
    /// shown.
    /// </summary>
    static UserCostumeUISaveLoad Saved => Find.All<UserCostumeUISaveLoad>(inactive: true).Single();
    static IEnumerable<string> Names => Saved.GetCostumeSaveList().Select(static entry => entry.Name);
    /// <summary>
    /// Empty when no active line shows a notice, so a test can wait for one to appear.
    /// </summary>
    static string Notice => Find.First<MenuNotification>()!.NotificationText.Live() is { GameObject.Active: true } line ? line.Text : "";

    /// <summary>
    /// Without colour ids the array holds items alone, not pairs of item and dye.
    /// </summary>
    static CostumeSaveEntry Hood(ushort id, string name) => new([id], includesColorIds: false) { Name = name };

    static string Chosen(int player) => CostumePool.I!.GetCostumeEntry(Players.PlayerInfo[player].CostumeIndex)!.Name;

    static bool Shows(string text) => Label.All.Any(label => label.Text == text);

    void Presses(string signs, int player = 1)
    {
        // ButtonOf gives null for a sign without a button, and OfType drops it.
        foreach (var button in signs.Select(TitleScene.ButtonOf).OfType<GamepadButton>()) Press(player, button);
    }

    void AtList(params CostumeSaveEntry[] saved)
    {
        AtTitle(2);
        foreach (var entry in saved) Saved.SetCostumeSaveAtIndex(null, entry);
        Seconds(0.2);
        // The costumes put in above are saved by the platform, so the page opens only when no save
        // is under way and the test's own saves start from rest.
        Until(static () => !LV.CorePlatform.BasePlatformManager.Instance.IsLocalSaving);
        Find.ByName("Buttons")!.Transform.Find("Costumes")!.Get<Button>()!.Select();
        Presses("A");
        UntilPage(List);
    }

    void Go(string signs, string page)
    {
        Presses(signs);
        UntilPage(page);
    }

    [Fact]
    public void A_costume_made_with_a_pad_alone_outlives_the_program_and_is_fought_in()
    {
        AtList();
        Go("A", Editing);
        Presses(">>>>>");
        Presses("A v > A");
        Presses("^^ ^ >");
        Assert.Equal(Actor.Voice.DEE, Editor.actorInstance!.voice);
        Go("vv A A", List);
        // Nothing was typed, so the offered name is kept: Lion Dee for a lion hood with the voice
        // DEE.
        Assert.Equal(("Lion Dee", "Costume 0"), (Names.Single(), Selected));

        Restart();
        AtLocal();
        // The pool lists saved costumes before the presets. Index 0 is the lion and 1 is PLAIN, so
        // one step back reaches the saved one.
        Assert.Equal("PLAIN", Chosen(1));
        Presses("< A A");
        UntilRound(60);
        var bruiser = Find.All<Actor>().Single();
        Assert.Equal([new(LionHood, 2)], bruiser.Costume!.CostumeSaveItemList);
        Assert.Equal(Actor.Voice.DEE, bruiser.voice);
    }

    [Fact]
    public void A_costume_hangs_in_the_wardrobe_once_its_file_is_written_and_never_when_the_disk_refuses()
    {
        Expect("could not be saved");
        AtList();
        // In the first round the list is empty and one A starts a new costume. In the second the
        // saved one is selected, and the first A merely opens its panel.
        foreach (var (edit, said) in new[] { ("A", "COSTUMES_SAVED"), ("A A", "SETTINGS_NOT_SAVED") })
        {
            Go(edit, Editing);
            Presses("> ^ A A");
            Until(static () => Notice != "");
            Assert.Equal(Languages.Text(said), Notice);
            UntilPage(List);
            // The notice must be gone before the next round, which would otherwise take it for its
            // own.
            Seconds(6);
            var folder = LV.CorePlatform.Utils.Storage.UsualDirectory;
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            // A file now has the folder's name, so no folder can be made there and the second save
            // fails.
            File.WriteAllText(folder.TrimEnd('/'), "");
        }
    }

    [Fact]
    public void Whoever_makes_a_costume_with_the_keyboard_types_its_name_at_once()
    {
        AtTitle();
        Find.ByName("Buttons")!.Transform.Find("Costumes")!.Get<Button>()!.Select();
        Hands.Type(Key.Enter);
        UntilPage(List);
        Hands.Type(Key.Enter);
        UntilPage(Editing);
        foreach (var key in (Key[])[Key.RightArrow, Key.UpArrow, Key.Enter]) Hands.Type(key);
        Frames(2);
        // The offered name is not deleted first: what is typed at once replaces it, which leaves
        // "!" alone.
        Hands.Keyboard.QueueText("!");
        Frames(2);
        Hands.Type(Key.Enter);
        UntilPage(List);
        Assert.Equal("!", Names.Single());
    }

    [Fact]
    public void The_list_is_worn_at_once_and_a_preset_opens_as_a_copy()
    {
        // The tag and the underscore in the name must appear as they were typed.
        AtList(Hood(9, "<b>MINE_1"));
        Presses("v");
        // Moving to an entry is enough to put it on the actor; nothing has been confirmed yet.
        Assert.True(Hood(9, "").Match(Worn) && Shows("<b>MINE_1"));
        Presses("vv");
        Assert.Equal("BEAR", Worn.Name);
        Presses("< v");
        Assert.Equal("Costume 2", Selected);

        Go("A", Editing);
        Go("X ^ A A", List);
        Assert.Equal(["<b>MINE_1", "Bear Boo"], Names);
        // One item was taken off the copy, which leaves 4, while the preset keeps its 5. The
        // preset is at index 3 because two saved costumes and PLAIN come before it.
        Assert.Equal((4, 5), (Worn.CostumeSaveItemList.Count, CostumePool.I!.GetCostumeEntry(3)!.CostumeSaveItemList.Count));
    }

    [Fact]
    public void Dyes_and_voices_that_are_only_tried_change_nothing_and_changes_are_not_dropped_unasked()
    {
        AtList(Hood(LionHood, "Leo"));
        Go("v A A", Editing);
        // The dye is on the actor while its panel is open. The B below leaves the panel without
        // choosing, and the dye falls back to 0; the voice is tried and dropped in the same way.
        Presses("A vv");
        Assert.Equal(5, Worn.CostumeSaveItemList[0].ColorId);
        Presses("B ^^^ A v > B");
        Assert.Equal((0, Actor.Voice.BOO, "SLOT_VOICE"), (Worn.CostumeSaveItemList[0].ColorId, Editor.voice, Selected));
        // Nothing has changed, so B leads to the list without a question.
        Go("B", List);

        // This time the voice is confirmed with A, so leaving has to ask.
        Go("A A", Editing);
        Presses("^^^ A v A");
        Assert.Equal(Actor.Voice.OLO, Editor.voice);
        // Whichever way the question is closed without a "No", the costume is kept.
        foreach (var answer in "BA")
        {
            Presses("B");
            Assert.NotNull(Find.ByName("Question"));
            Presses($"{answer}");
            Assert.Equal((Editing, "SLOT_VOICE", Actor.Voice.OLO), (Page, Selected, Editor.voice));
        }
        // Moving to the other answer gives up the change, and the saved voice is still empty.
        Go("B > A", List);
        Assert.Equal("", Saved.GetCostumeSaveAtIndex(0)!.Voice);

        Go("A A", Editing);
        Go("> ^ A A", List);
        Assert.Equal(("Leo", LionHood + 1), (Names.Single(), Saved.GetCostumeSaveAtIndex(0)!.CostumeSaveItemList[0].ItemId));
        // After saving, the actor, the pool and the store must agree; the first saved costume has
        // index 0 in both lists.
        Assert.True(Worn.Match(CostumePool.I!.GetCostumeEntry(0)) && Worn.Match(Saved.GetCostumeSaveAtIndex(0)));
    }

    [Fact]
    public void A_press_under_the_platforms_question_neither_takes_off_an_item_nor_dyes_it()
    {
        AtList(Hood(LionHood, "Leo"));
        Go("v A A", Editing);
        KZ.Platform.Utils.SystemMessenger.Instance!.ShowYESNO("YES", null, null);
        Frames(3);
        // Both presses belong to the platform's question, which the A closes. The editor beneath
        // must keep its item and its selection.
        Presses("X A");
        Assert.False(KZ.Platform.Utils.SystemMessenger.Instance.ShowingMessage);
        Assert.Equal(("SLOT_HEAD", 1), (Selected, Worn.CostumeSaveItemList.Count));
    }

    [Fact]
    public void An_item_with_nothing_to_dye_offers_no_dye_and_keeps_none()
    {
        const ushort Helmet = 29, BowlWig = 32;
        AtList(new CostumeSaveEntry([Helmet, 3], includesColorIds: true));
        Go("v A A", Editing);
        Presses("> A");
        // The wig comes without the helmet's dye 3, since it has nothing to colour.
        Assert.Equal([new(BowlWig)], Worn.CostumeSaveItemList);
        // The selection is still on the slot, so the A did not open the dyes.
        Assert.Equal("SLOT_HEAD", Selected);
        Assert.DoesNotContain(InputMapActions.Change_Costume_Piece_Tint, PersistantButtonController.Current!.CurrentlyShownInputs);
        // Stepping back brings the helmet with its dye 3, so the dye was not forgotten on the way.
        Presses("<");
        Assert.Equal([new(Helmet, 3)], Worn.CostumeSaveItemList);
    }

    [Fact]
    public void A_voice_is_heard_when_it_is_selected_and_its_bubble_goes_a_second_after_the_last_change()
    {
        AtList();
        Go("A", Editing);
        var bubble = Editor.Bubble!;
        Presses("^^ <<<");
        Seconds(0.8);
        // This change starts the bubble's second anew: 0.8 seconds later it is still there, though
        // 1.6 have passed since the earlier changes, and after another 0.8 it is gone.
        Presses("<");
        Assert.Contains(Find.All<AudioSource>(), static source => Editor.actorInstance!.VoicePack!.laugh!.Contains(source.Clip));
        Seconds(0.8);
        Assert.Equal(("YUP", 1), (bubble.VoiceText.Text, bubble.Transform.LocalScale.X));
        Seconds(0.8);
        Assert.Equal(0, bubble.Transform.LocalScale.X);

        var (panel, heard) = (Find.First<UserSelectableVoice>()!, new HashSet<AudioClip?>());
        Presses("A");
        // Leaving the voice and coming back twenty times must play both of its first two laughs
        // and no other clip.
        for (var i = 0; i < 20; i++)
        {
            Presses("< >");
            heard.Add(panel.Speaker.Clip);
        }
        Assert.True(heard.SetEquals(panel.voicePack[(int)Actor.Voice.YUP].laugh!.Take(2)));
        Presses("B X");
        Assert.Equal(Actor.Voice.BOO, Editor.voice);

        // After three quiet seconds the page is at rest, and what it allocates per frame must stay
        // near zero.
        Seconds(3);
        Assert.InRange(Allocated(static () => Frames(100)) / 100, 0, 8);
    }

    [Fact]
    public void Players_keep_their_costumes_through_saves_and_deletes()
    {
        AtList(Hood(1, "one"), Hood(2, "two"), Hood(3, "three"));
        // The last has gone once round the pool.
        foreach (var (player, index) in new[] { (1, 0), (2, 1), (3, 2), (4, CostumePool.I!.CostumeCount + 4) })
            Players.PlayerInfo[player].CostumeIndex = index;
        // The first A opens the second costume's panel and the last one the question whether to
        // delete it. B declines, so three remain.
        Presses("vv A vv A");
        Presses("B");
        Assert.Equal(3, Names.Count());
        Presses("A vv A");
        // This A confirms the deletion. The third costume moves up to index 1 and is worn.
        Presses("A");
        Assert.Equal(("Costume 1", "three"), (Selected, Worn.Name));
        // Two costumes are left, so index 2 is past the end and nothing is deleted. Index 40 below
        // is past it too, and the costume is appended.
        Saved.DeleteCostumeSaveAtIndex(2);
        Saved.SetCostumeSaveAtIndex(40, Hood(4, "four"));

        // The first round checks the running program, the second what a restart reads back.
        for (var run = 0; run < 2; run++)
        {
            Assert.Equal(["one", "three", "four"], Names);
            // The player whose costume was deleted falls back to PLAIN, the one with "three"
            // follows it to its new index, and the one who chose a preset keeps it although the
            // saved costumes before it have changed.
            Assert.Equal(["PLAIN", "one", "PLAIN", "three", "BEAR"], Enumerable.Range(0, 5).Select(Chosen));
            Restart();
            AtTitle();
        }
    }

    [Fact]
    public void A_full_store_and_a_missing_service_say_so()
    {
        // 64 costumes fill the store, so the new one further down cannot be kept.
        AtList([.. Enumerable.Range(0, 64).Select(static number => Hood(1, $"bear {number}"))]);
        Presses("> A");
        Assert.Equal(Languages.Text("COSTUMES_NO_SERVICE"), Notice);
        Seconds(6);
        Presses("v A v A");
        Assert.Equal(Languages.Text("COSTUMES_NO_SERVICE"), Notice);
        Go("B < A", Editing);
        Seconds(6);
        Presses("> ^ A");
        Assert.StartsWith("The wardrobe is full", Notice);
        // The fullness is reported before a name is asked for, so nobody types one in vain.
        Assert.True(Find.First<NameEntry>() == null);
    }

    [Fact]
    public void A_shared_costume_shows_its_code_and_comes_back_by_it_as_a_new_one()
    {
        using var service = new CostumeService();
        // The address is passed as an option at the start of the program, not written into the
        // preferences as in the other cloud tests.
        Restart(CostumeCloudSaveLoad.AddressOption, service.Address);
        AtList(Hood(LionHood, "Leo"));
        Presses("v A v A");
        // The exchange is real, so it needs the very short frames of Await; frames of usual length
        // could use up the time limit first.
        CostumeService.Await(static () => Shows("code1"));
        Until(static () => !LV.CorePlatform.BasePlatformManager.Instance.IsLocalSaving);
        Presses("B < > A");
        Assert.True(Find.First<NameEntry>()!.InputFieldRef.IsSelected);
        // With the pad one can leave the text field for the keys on the screen, where a digit
        // comes first.
        Presses("v");
        Assert.Matches(@"^\d$", Selected);
        // An unknown code is there again, until another one is typed.
        TypeOnScreen("code8");
        Confirm("code8", "COSTUMES_UNKNOWN_CODE");
        Seconds(6);
        // Opens the entry again with code8 still in it. The first letter typed replaces the whole
        // text, or Confirm would find code8code9.
        Presses("A");
        Hands.Keyboard.QueueText("code9");
        Frames(1);
        Confirm("code9", "COSTUMES_UNKNOWN_CODE");
        Seconds(6);
        Presses("A");
        TypeOnScreen("code1");
        Confirm("code1", "COSTUMES_SAVED");
        Assert.Equal(["Leo", "Leo"], Names);
        // The fetched copy has no code, so it is a costume of its own and not tied to the shared
        // record.
        Assert.Equal(["code1", null], Saved.GetCostumeSaveList().Select(static entry => entry.CloudData?.code));
        Assert.Equal("Costume 1", Selected);

        void TypeOnScreen(string text)
        {
            foreach (var letter in text) Hands.Click(Find.ByName($"{letter}")!.Get<Button>()!);
        }

        void Confirm(string typed, string said)
        {
            Assert.Equal(typed, Find.First<NameEntry>()!.InputFieldRef.Text);
            Hands.Click(Find.First<NameEntry>()!.OkButton!);
            // Two failures in a row give the same notice. The six seconds between them let the
            // first one vanish, or this would accept it for the second.
            CostumeService.Await(() => Notice == Languages.Text(said));
        }
    }

    [Fact]
    public void The_page_is_its_opener_s_until_that_pad_is_gone_and_leaves_nothing_behind()
    {
        AtList();
        // The page was opened with pad 1, so these presses must neither move the selection nor
        // close it.
        Presses("v B", player: 2);
        Assert.Equal((List, "COSTUMES_NEW"), (Page, Selected));

        var chest = Editor.actorInstance!.bodyHandeler.Chest;
        var ahead = chest.Forward;
        Pad(1).Queue(new GamepadState { RightStick = Vector2.UnitX });
        Seconds(0.7);
        // An empty state lets go of the stick; the pause after it lets the doll come to rest
        // before the angle is taken.
        Pad(1).Queue(default);
        Seconds(3);
        Assert.InRange(Maths.Angle(ahead, chest.Forward), 135, 175);
        // Dragging to the left with the button held turns the doll back; the point without a
        // button then lets go.
        foreach (var x in (float[])[0.9f, 0.9f, 0.85f, 0.8f, 0.72f]) Hands.Point(ScreenArea.Size * new Vector2(x, 0.5f), MouseButtons.Left);
        Hands.Point(Vector2.Zero);
        Seconds(3);
        Assert.InRange(Maths.Angle(ahead, chest.Forward), 0, 90);

        // Once the opener's pad is gone, the other player's B is heard and closes the page.
        InputDevices.Pull(Pad(1));
        Frames(3);
        Presses("B", player: 2);
        UntilPage("Main");
        Assert.Empty(Find.All<Actor>());
        Assert.Equal([InputMapActions.Accept], PersistantButtonController.Current!.CurrentlyShownInputs);
    }

    /// <summary>
    /// The signs lead from the list to the panel that is named beside them. The v put in front
    /// moves to the saved costume, and a dot waits instead of pressing.
    /// </summary>
    [Theory]
    [InlineData("A", "Offers")]
    [InlineData("A vv A", "Question")]
    [InlineData("A A A", "Dyes")]
    [InlineData("A A ^^^ A", "Voices")]
    [InlineData("A A ^ A", "Typing")]
    [InlineData("A A > . B", "Question")]
    public void Each_panel_over_the_page_can_be_read_in_every_language(string signs, string panel)
    {
        // The long name shows whether the panels have room for it.
        AtList(Hood(LionHood, "Sir Lionel Roarington II"));
        foreach (var sign in "v" + signs)
        {
            Presses($"{sign}");
            if (sign == '.') Seconds(0.6);
        }
        Seconds(1);
        Window.Set(1024, 768, false);
        foreach (var locale in Languages.Available)
        {
            // The language changes while the panel is open, so texts already on the screen have to
            // follow. Two frames let them be laid out again before they are checked.
            Languages.Selected = locale;
            Frames(2);
            Assert.Empty(TextCheck.Faults(Find.ByName(panel)!.Transform, PersistantButtonController.Current!.Transform));
        }
    }
}
