/*
 * Lists clans for a player to search, refresh and apply to, and leads to the dialog for creating
 * one. Setup writes the texts, starts an unfiltered search and binds the controls. Searches go
 * through Fill, which remembers the name, awaits ClanControl.FindClansAsync and hands the result
 * to the scroll list, whose rows are ClanListUIItem. Refresh repeats the remembered search, so the
 * list keeps its filter when it is loaded again.
 */
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>For players without a clan: which there are, and the way to one of their own.</summary>
[View("Prefabs/Main/Clan/ClanListUI")]
public sealed class ClanListUI : UIItem
{
    /// <summary>
    /// Middle is the centre of a centred column but the left edge of a left-aligned one. The order
    /// matters only in that headers has the same one, since Setup pairs the two by index.
    /// </summary>
    private static readonly (Message Title, float Middle, bool IsLeft)[] Columns =
    [
        (Message.ClanListClanMark, 98, false), (Message.Level, 184, false), (Message.ClanListClanName, 248, true), (Message.ClanListClanLeader, 520, true),
        (Message.ClanListClanMember, 764, false), (Message.ClanListAutoJoin, 888, false), (Message.ClanListAdmission, 1104, false),
    ];

    private readonly MenuFrame frame = new("clan");
    private readonly TextInput searchClanField = Pieces.Input(40, 120, 440, 64).Named("ClanSearch");
    private readonly Button searchClan = new Button(Looks.Blue) { Icon = Pieces.Icon("search", 44) }.At(488, 120, 72, 68).Named("Search");
    private readonly Button refresh = new Button(Looks.Blue) { Icon = Pieces.Icon("refresh", 44) }.At(568, 120, 72, 68).Named("Refresh");
    private readonly Button createClan = new Button(Looks.Gold with { Label = Texts.Button }) { Icon = Pieces.Icon("clan", 44) }.At(960, 120, 280, 68).Named("CreateClan");
    /// <summary>
    /// Each label is 120 wide, so a centred one starts 60 before its middle: 98 gives the span from
    /// 38 to 158, while the left-aligned 248 simply starts at 248.
    /// </summary>
    private readonly Label[] headers = [.. Columns.Select(static column => new Label(column.IsLeft ? Texts.Hint : Texts.Hint.Centred).At(column.IsLeft ? column.Middle : column.Middle - 60, 208, 120, 34))];
    private readonly ScrollList<ClanListUIItem> contents = Pieces.List<ClanListUIItem>(52, 246, 1152, 428);
    private readonly Label notFound = new Label(Texts.ScreenTitle.Centred.Coloured(Colours.Lilac).Sized(28)).At(240, 410, 800, 52).Hidden();
    /// <summary>
    /// The name of the latest search, empty for the unfiltered list; Refresh depends on it.
    /// </summary>
    private string sought = "";

    public ClanListUI() => FadesOut();

    protected override Node Build() => new Node
    {
        frame, Pieces.Window(16, 96, 1248, 608), searchClanField, searchClan, refresh, createClan, Pieces.Well(40, 200, 1200, 480), headers, contents,
        Pieces.ScrollBar(contents, 1214, 250, 420), notFound,
    }.Stretched();

    public void Setup()
    {
        frame.Title = StringsHelper.GetMessage(Message.ClanMainClanList);
        for (var i = 0; i < Columns.Length; i++)
            headers[i].Text = StringsHelper.GetMessage(Columns[i].Title);
        searchClanField.Hint = StringsHelper.GetMessage(Message.ClanListSearchClan);
        searchClanField.SetSilently("");
        createClan.Text = StringsHelper.GetMessage(Message.ClanListCreateClan);
        notFound.Text = StringsHelper.GetMessage(Message.ClanNotFound);
        contents.Clear();
        Fill("");
        searchClanField.Submitted += OnSubmitted;
        // The removal is registered right beside the subscription. A handler left over from an
        // earlier Setup would run a second search for one submit.
        Undo(() => searchClanField.Submitted -= OnSubmitted);
        On(frame.Back, OnClickClose);
        On(searchClan, SoundManager.WithClickLevel2(() => OnSubmitted(searchClanField.Text)));
        // Goes to Fill directly, because OnSubmitted turns the empty name away. This also drops
        // the filter, unlike Refresh.
        On(refresh, SoundManager.WithClickLevel2(() => Fill("")));
        On(createClan, SoundManager.WithClickLevel2(static () => ClanControl.Open(ClanControl.ClanCreateUI).Setup()));
    }

    public void Refresh() => Fill(sought);

    private void OnSubmitted(string name)
    {
        // An empty name or a submit during loading is ignored, and the list stays as it is.
        if (name.Length > 0 && !JinterUIManager.IsLoading())
            Fill(name);
    }

    private async void Fill(string name)
    {
        // Set before the wait, so that Refresh repeats this search even if no result came back.
        sought = name;
        // A null result leaves the old rows in place. The view is compared again because it may
        // have been closed or replaced during the wait, and its widgets must then be left alone.
        if (await ClanControl.FindClansAsync(name) is not { } found || ClanControl.ClanListUI.Current != this)
            return;

        contents.Offset = 0;
        contents.Fill(found, static (row, entry) => row.Setup(entry));
        // Only a search by name can end in "not found"; an unfiltered search without clans just
        // leaves the list empty.
        notFound.Active = found.Count == 0 && name.Length > 0;
    }
}
