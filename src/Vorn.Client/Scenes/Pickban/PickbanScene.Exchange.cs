/*
 * Keeps the team's rows, the tomb and the exchange popups in step with the heroes. Clicks on dice,
 * tomb and swap buttons only send a request; the hero on screen changes when ChangeCharacter or
 * ExchangeCharacter is called. Each change closes the popups and works out anew which swap buttons
 * are enabled. The popup's hero and exchangeRequestNickname together describe the open offer, and
 * AnswerExchange needs both.
 */
using ClientDataContainer;
using MorvelUtils.Log;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.GameWebAndClient;
using Vorn.Client.UI;
using Vorn.Client.UI.Style;
using Vorn.Client.Utils;
using Vorn.Engine;
using Vorn.Engine.Widgets;

namespace Vorn.Client;

/// <summary>How heroes change: by the dice, out of the tomb, or between two players who each have the other's hero.</summary>
public sealed partial class PickbanScene
{
    private const float FirstRow = 96;
    /// <summary>
    /// A row is 104 high, so 8 are left between two rows.
    /// </summary>
    private const float RowStep = 112;
    private const int TombColumns = 2;

    private readonly List<PickbanPlayer> allyPlayers = [];
    private readonly Grid gridLayoutGroupTomb = new(TombColumns, 4);
    private readonly ScrollArea tomb = new ScrollArea { FadesInto = Colours.Well }.At(950, 138, 292, 380);
    private readonly PickbanPopupExchange popupExchange = new PickbanPopupExchange(isWaiting: false).At(364, 0);
    private readonly PickbanPopupExchange popupPlayerExchange = new PickbanPopupExchange(isWaiting: true).At(364, 0);

    /// <summary>None without a game.</summary>
    private readonly PickbanHeroPanel? heroPanel;

    /// <summary>Whose hero the player is being offered.</summary>
    private string? exchangeRequestNickname;

    /// <summary>
    /// Needs game and heroPanel to be set already, because the last step reads both.
    /// </summary>
    private void MakeRows(List<PlayerGameData> players)
    {
        tomb.Add(gridLayoutGroupTomb);
        // The most trophies come first; players with equal trophies keep the order they came in.
        foreach (var player in players.OrderByDescending(static player => player.TrophyPoint))
        {
            // The count before the row is added serves as its index: the third row finds 2 there
            // and lands at 96 + 2 * 112 = 320. The button's name uses the same number, so the row
            // joins the list only after both.
            var row = new PickbanPlayer().At(16, FirstRow + allyPlayers.Count * RowStep);
            row.SetNickname(player.Nickname, player.Nickname == OwnNickname);
            row.SetTrophyText(player.TrophyPoint);
            CheckHero("character template is invalidate! character id : ", player.CharacterUpgradedData.TemplateId);
            // A row without a skin keeps a null CharactersTemplate, and its swap button stays
            // disabled.
            if (FindPlayerCharacterSkin(player.Nickname, player.CharacterUpgradedData.TemplateId) is { } skin)
                row.SetSkinCharacter(skin);
            row.ExchangeButton.Text = StringsHelper.GetMessage((int)TextId.Swap);
            row.ExchangeButton.Named("Swap" + allyPlayers.Count);
            row.ExchangeButton.Clicked += () => OnClickExchange(row);
            allyPlayers.Add(row);
            Add(row);
        }

        DisableNonExchangeableButtons();
    }

    // What the game server tells

    /// <summary>Whoever changed: what was offered before may not be there any more.</summary>
    private void ChangeCharacter(string nickname, int changeCharacterTemplateId, int remainDice)
    {
        CheckHero("character template invalidate! character id : ", changeCharacterTemplateId);
        foreach (var row in allyPlayers.FindAll(row => row.Nickname == nickname))
        {
            if (FindPlayerCharacterSkin(nickname, changeCharacterTemplateId) is { } skin)
                row.SetSkinCharacter(skin);
        }

        // Must come before the buttons are checked below, since that check reads the panel's
        // current hero.
        if (nickname == OwnNickname)
            heroPanel!.MakePlayerSelectCharacter(changeCharacterTemplateId, remainDice);
        HideExchangePopup();
        DisableNonExchangeableButtons();
    }

    private void ExchangeCharacter(ExchangeCharacterEvent exchange)
    {
        // Each side is handled as a change of its own. After the first call only one hero has
        // moved, so the state of the buttons counts only after the second.
        Receive(exchange.Nickname, exchange.CharacterUpgradedData1);
        Receive(exchange.ExchangedNickname, exchange.CharacterUpgradedData2);

        void Receive(string nickname, CharacterUpgradedData hero)
        {
            if (nickname == OwnNickname)
                heroPanel!.CharacterUpgradedData = hero; // the player's own record of it, if there is one, takes its place
            // The dice count is passed on as it is, because an exchange costs none.
            ChangeCharacter(nickname, hero.TemplateId, heroPanel!.RemainDice);
        }
    }

    /// <summary>
    /// Only writes to the log; the caller goes on with the same id.
    /// </summary>
    private static void CheckHero(string error, int id)
    {
        if (TemplateContainer<CharactersTemplate>.Find(id).IsInvalid())
            Log.Error(error + id);
    }

    private void MakeTombDeck(int charactersTemplateId)
    {
        CheckHero("Make Tomb character template invalidate! character id : ", charactersTemplateId);
        var buried = gridLayoutGroupTomb.Children.OfType<PickbanTombDeck>();
        // A hero lies in the tomb once at most, so a second message for the same id adds nothing.
        // The skin is the one this player wears on that hero.
        if (buried.Any(entry => entry.CharactersTemplate.Id == charactersTemplateId) || FindPlayerCharacterSkin(OwnNickname, charactersTemplateId) is not { } skin)
            return;

        var entry = new PickbanTombDeck(skin, heroPanel!.Owns(charactersTemplateId));
        entry.ExchangeButton.Clicked += () => OnExchangeTombDeck(entry);
        gridLayoutGroupTomb.Add(entry);
    }

    private void RemoveTombDeck(int charactersTemplateId)
    {
        CheckHero("Make Tomb character template invalidate! character id : ", charactersTemplateId);
        // Does nothing when the hero isn't there.
        gridLayoutGroupTomb.Children.OfType<PickbanTombDeck>().LastOrDefault(entry => entry.CharactersTemplate.Id == charactersTemplateId)?.Destroy();
    }

    /// <summary>Two players can exchange only when each has the other's hero.</summary>
    private void DisableNonExchangeableButtons()
    {
        foreach (var row in allyPlayers)
        {
            // Each row's nickname has to be found among game.AllyPlayers. Say the player fights
            // with 1000 and the other with 1001: the button is enabled if the player's deck has
            // 1001 and the other's deck has 1000.
            var theirs = game!.AllyPlayers.Find(player => player.Nickname == row.Nickname)!.Decks;
            row.ExchangeButton.Enabled = row.CharactersTemplate is { } hero && heroPanel!.Owns(hero.Id)
                && theirs.Exists(owned => owned.TemplateId == heroPanel.CharacterUpgradedData.TemplateId);
        }
    }

    /// <summary>As that player wears it.</summary>
    private SkinsTemplate? FindPlayerCharacterSkin(string nickname, int characterTemplateId)
    {
        // When the player or the hero isn't found, owned is null and GetEquippedSkin answers
        // NoSkin, so the lookup still goes ahead with the hero's id.
        var owned = game!.AllyPlayers.Find(player => player.Nickname == nickname)?.Decks.Find(hero => hero.TemplateId == characterTemplateId);
        return SkinsManager.Instance.GetSkinsTemplate(characterTemplateId, PickbanHeroPanel.GetEquippedSkin(owned));
    }

    // The question whether to exchange

    private void ShowExchangePopup(string requestNickname, int characterTemplateId)
    {
        // While one offer is open another is ignored. The nickname is stored only after the popup
        // has opened, so it belongs to the hero shown there.
        if (popupExchange.Active || !Show(popupExchange, characterTemplateId))
            return;

        exchangeRequestNickname = requestNickname;
    }

    private void ShowPlayerExchangePopup(int characterTemplateId)
    {
        if (!popupPlayerExchange.Active)
            Show(popupPlayerExchange, characterTemplateId);
    }

    private bool Show(PickbanPopupExchange popup, int heroId)
    {
        var hero = TemplateContainer<CharactersTemplate>.Find(heroId);
        if (hero.IsInvalid())
        {
            Log.Error($"character template is invalidate! template id : {heroId}");
            return false;
        }

        // The player's own row must exist. The popup is centred on it: in the second row that is
        // 208 + 52 = 260.
        var own = allyPlayers.Find(static row => row.Nickname == OwnNickname)!;
        popup.Show(hero, own.Y + own.Height / 2);
        return true;
    }

    private void HideExchangePopup()
    {
        popupExchange.Active = popupPlayerExchange.Active = false;
        // Goes together with hiding the popups, because a nickname left here would let
        // AnswerExchange answer an offer that is gone.
        exchangeRequestNickname = null;
    }

    private bool IsExchangePopupShow() => popupExchange.Active || popupPlayerExchange.Active;

    // What the player asks for. A button that looks disabled is clicked all the same.

    private void OnClickDice()
    {
        SoundManager.PlayClickLevel2();
        if (!heroPanel!.CanThrowDice)
            return;

        // The throw comes before the request, so the flag is already up when CatchDice comes to
        // lower it.
        heroPanel.ThrowDice();
        Network.SendRollDice();
    }

    private void OnExchangeTombDeck(PickbanTombDeck entry)
    {
        SoundManager.PlayClickLevel2();
        if (entry.ExchangeButton.Enabled)
            Network.SendSelectTombCharacter(entry.CharactersTemplate.Id);
    }

    private void OnClickExchange(PickbanPlayer row)
    {
        SoundManager.PlayClickLevel2();
        // An open popup, whether an offer or a wait, blocks a new request.
        if (row.ExchangeButton.Enabled && !IsExchangePopupShow())
            Network.SendExchangeCharacterRequest(row.Nickname);
    }

    private void AnswerExchange(bool isOk)
    {
        SoundManager.PlayClickLevel2();
        // The popup keeps its last hero after it is hidden, so it is the nickname that tells
        // whether an offer is still open. A second click after the answer finds null and sends
        // nothing.
        if (exchangeRequestNickname is not { } requester || popupExchange.CharactersTemplate is not { } offered)
            return;

        // The player's own hero is read at the moment of the answer, not when the offer came.
        Network.SendExchangeCharacterResponse(isOk, requester, offered.Id, heroPanel!.CharacterUpgradedData.TemplateId);
        HideExchangePopup();
    }
}
