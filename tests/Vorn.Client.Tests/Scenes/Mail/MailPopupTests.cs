/*
 * Opens the popup of a single mail and the receipt popup of a long list, each on a fresh
 * ClientScreen, and reads the texts that are drawn. Both tests end in Answer, which confirms,
 * dismisses the notice about the mailbox, closes the popup and expects none to be left.
 */
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.Network.Player;
using ItemType = Protocol.GameWebAndClient.SystemEnums.ItemType;

namespace Vorn.Client.Tests.Scenes.Mail;

public sealed class MailPopupTests : IDisposable
{
    private readonly ClientScreen client = new();

    public void Dispose() => client.Dispose();

    [Fact]
    public void A_mail_tells_who_wrote_it_and_what_came_with_it()
    {
        MailPopup.Instantiate().Setup("Fenna", "For <b>you</b>", "Whoever finds my arrows may keep half of them.\nThe other half, too.", ItemType.CharacterSkill, 12);
        client.Screen.StepSeconds(0.5);
        client.SavePng("mail-popup");
        Assert.Equal(["Mail", "Fenna", "For <b>you</b>", "12"], client.Screen.Texts.Where(static text => text is "Mail" or "Fenna" or "For <b>you</b>" or "12"));
        Answer();
    }

    [Fact]
    public void The_list_of_all_that_waits_has_no_end()
    {
        // One entry for each number below ItemType.Max, with ten times that number as its amount,
        // so the first four read x0, x10, x20 and x30. A hundred of gold follow, with amounts from
        // 100 to 199.
        UserInfo.Instance.UserPostData =
        [
            .. Enumerable.Range(0, (int)ItemType.Max).Select(static type => new PostData { Id = type, ItemType = (ItemType)type, Amount = 10 * type }),
            .. Enumerable.Range(100, 100).Select(static id => new PostData { Id = id, ItemType = ItemType.Gold, Amount = id }),
        ];
        var popup = ReceiptPopup.Instantiate();
        popup.Setup();
        client.Screen.StepSeconds(0.5);
        client.SavePng("mail-receipt");
        Assert.Equal(["x0", "x10", "x20", "x30"], client.Screen.Texts.Where(static text => text.StartsWith('x')).Take(4));
        var contents = popup.Descendants().OfType<Vorn.Engine.Widgets.ScrollArea>().Single();
        // Scrolls to the far end. No multiple of ten gives 199, so x199 can come only from the
        // last entry.
        contents.NormalizedOffset = 1;
        client.Screen.Step(2);
        Assert.Contains("x199", client.Screen.Texts);
        Answer();
    }

    /// <summary>Gifts are taken in the mailbox alone; the way out stays open.</summary>
    private void Answer()
    {
        client.Screen.Click("Confirm");
        client.Screen.StepSeconds(0.5);
        Assert.Contains("You can collect this in your mail.", client.Screen.Texts);
        client.Screen.Click("OK");
        client.Screen.StepSeconds(0.5);
        client.Screen.Click("Close");
        client.Screen.StepSeconds(0.5);
        Assert.Equal(0, JinterUIManager.PopupCount);
    }
}
