/*
 * Shows the player's rank and points in the duels with the attacking and the defending deck, and
 * leads on to ranking, deck editing, item set-up and opponents. Setup only reads what
 * OneRoundBattleManager holds, so the deck has to be loaded first, as SoloArenaControl.Open does.
 * Editing and item set-up go to another scene and rely on SoloArenaControl.ReturnLater to open
 * this screen again. SoloArenaDecks draws the decks here and in the opponent list, splitting one
 * flat list of heroes into two teams of three.
 */
using ClientDataContainer;
using Protocol.GameWebAndClient;
using Vorn.Client.Framework;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Engine;
using Vorn.Engine.Views;
using Vorn.Engine.Widgets;
using Message = Vorn.Client.UI.StringsHelper.Message;

namespace Vorn.Client;

/// <summary>The player's standing in the duels, and both decks that stand for it.</summary>
[View("Prefabs/Main/SoloArena/SoloArenaTestUI")]
public sealed class SoloArenaUI : UIItem
{
    private readonly MenuFrame frame = new();
    private readonly Label currentRankLabel = new Label(Texts.Value.Coloured(Colours.Lilac).Centred).At(40, 316, 304, 36);
    private readonly Label currentRank = new Label(Texts.Outlined.Sized(52).Centred).At(40, 352, 304, 72);
    private readonly Label point = new Label(Texts.Outlined.Sized(26).Coloured(Colours.Gold).Right).At(140, 12, 148, 44);
    private readonly Button ranking = new Button(Looks.Blue) { Icon = Pieces.Icon("ranking", 42) }.At(40, 596, 304, 80).Named("ShowRanking");
    private readonly DeckPanel offense = new DeckPanel("stat-physical-attack").At(408, 120);
    private readonly DeckPanel defense = new DeckPanel("stat-physical-defence").At(408, 348);
    private readonly Button setUpDeck = new Button(Looks.Blue) { Icon = Pieces.Icon("deck", 48) }.At(408, 588, 408, 92).Named("SetUpDeck");
    private readonly Button showOpponents = new Button(Looks.Gold) { Icon = Pieces.Icon("battle", 52) }.At(832, 588, 408, 92).Named("ShowOpponents");

    public SoloArenaUI() => FadesOut();

    protected override Node Build()
    {
        var trophies = new Picture("ui", "row").At(40, 452, 304, 72);
        trophies.Add([Pieces.Icon("trophy", 44).At(14, 10), point]);
        return new Node
        {
            frame, Pieces.Window(16, 96, 352, 608), new Radiance(192, 216, 130), Pieces.Icon("arena", 152).At(116, 142), currentRankLabel, currentRank, trophies, ranking,
            Pieces.Window(384, 96, 880, 608), offense, defense, setUpDeck, showOpponents,
        }.Stretched();
    }

    public void Setup()
    {
        // Read once for the whole screen; later changes of rank or points show only after another
        // Setup.
        var my = OneRoundBattleManager.Instance.MyData;
        frame.Title = StringsHelper.GetMessage(Message.MainSceneDuel);
        currentRankLabel.Text = StringsHelper.GetMessage(Message.TournamentCurrentRank);
        currentRank.Text = MainControl.ParseProperty(my.Rank);
        point.Text = MainControl.ParseProperty(my.Point);
        ranking.Text = StringsHelper.GetMessage(Message.Ranking);
        setUpDeck.Text = StringsHelper.GetMessage(Message.EditDeck);
        showOpponents.Text = StringsHelper.GetMessage(Message.ClanWarChallenge);
        offense.Setup(isOffense: true);
        defense.Setup(isOffense: false);
        On(frame.Back, OnClickClose);
        // Closes this screen before the ranking opens and registers no return, unlike the ways to
        // another scene.
        On(ranking, SoundManager.WithClickLevel2(static () =>
        {
            SoloArenaControl.SoloArenaUI.Close();
            RankControl.Open();
        }));
        // SetUpItems registers the return itself, when the set-up is left, so nothing is
        // registered here.
        On(offense.Set, SoundManager.WithClickLevel2(static () => SoloArenaControl.SetUpItems(isOffense: true)));
        On(defense.Set, SoundManager.WithClickLevel2(static () => SoloArenaControl.SetUpItems(isOffense: false)));
        On(setUpDeck, SoundManager.WithClickLevel2(static () =>
        {
            // Has to be registered before the scene changes, because the way back goes through the
            // lobby's notices.
            SoloArenaControl.ReturnLater();
            JinterSceneManager.LoadSceneAsync(SceneType.DeckSettingScene);
        }));
        On(showOpponents, SoundManager.WithClickLevel2(SoloArenaControl.OpenOpponents));
    }

    private sealed class DeckPanel : StoredDeckPanel
    {
        private readonly SoloArenaDecks decks = new SoloArenaDecks(80, 118).At(24, 86);

        public DeckPanel(string icon) : base(icon, 832, 216) => Add(decks);

        /// <summary>
        /// The account level handed in is not used, as SoloArenaDecks works one out for each team.
        /// </summary>
        protected override void ShowDeck(int accountLevel, List<AutoSettingCharacterData> deck) => decks.Setup(deck);
    }
}

/// <summary>The two teams of a stored deck, in the order in which they fight.</summary>
public sealed class SoloArenaDecks : Node
{
    /// <summary>
    /// Sets the room for the faces and also where the flat deck is cut, so it must agree with the
    /// order in which decks are stored.
    /// </summary>
    private const int HeroesOfTeam = 3;
    private const float TagSize = 30;

    private readonly ClanWarLobbyUIItem[] teams;

    /// <param name="size">Of a face.</param>
    /// <param name="step">From one to the next.</param>
    public SoloArenaDecks(float size, float step)
    {
        // One team with its number tag and the space after it. A size of 80 and a step of 118 give
        // 30 + 26 + 354 = 410, which is also where the second team starts.
        var width = TagSize + 26 + HeroesOfTeam * step;
        teams = [new ClanWarLobbyUIItem(step, size, heroes: HeroesOfTeam), new ClanWarLobbyUIItem(step, size, heroes: HeroesOfTeam)];
        foreach (var (i, team) in teams.Index())
        {
            // Centred on the faces in height: for a size of 80 the tag starts at 40 - 15 = 25.
            var tag = new Picture("ui", "level").At(i * width, size / 2 - TagSize / 2, TagSize, TagSize);
            tag.Add(new Label(Texts.Outlined.Sized(18).Centred, (i + 1).ToString()).Stretched());
            Add([tag, team.At(i * width + TagSize + 26, 0)]);
        }

        // The dividing line stands 13 before the second team, in the space after the last face of
        // the first: at 397 for a width of 410, where that face ends at 56 + 236 + 80 = 372.
        Add(new ColourBox(Colours.Violet).At(width - 13, 0, 2, size + 20));
        Size = new(2 * width, size + 24);
    }

    /// <summary>A team is as strong as its own heroes make it, whoever else the player has.</summary>
    public void Setup(List<AutoSettingCharacterData> deck)
    {
        for (var i = 0; i < teams.Length; i++)
        {
            // Team 0 takes heroes 0 to 2 and team 1 takes 3 to 5. A short deck gives a short or
            // empty team and no exception.
            var heroes = deck.Skip(i * HeroesOfTeam).Take(HeroesOfTeam).ToList();
            teams[i].SetDeck(AccountLevelHelper.Instance.GetAccountLevel(heroes.ConvertAll(MakeRecord)), heroes);
        }
    }

    /// <summary>
    /// Made only because the level is worked out from records of this type. IncreasedExp fills both
    /// experience arguments.
    /// </summary>
    private static CharacterUpgradedData MakeRecord(AutoSettingCharacterData hero) => new(hero.TemplateId, hero.IncreasedExp, hero.IncreasedExp, hero.Skills);
}
