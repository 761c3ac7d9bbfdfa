using ClientDataContainer;
using MorvelUtils.Math;
using Protocol.GameWebAndClient;
using Vorn.LocalServer.Players;

namespace Vorn.LocalServer.Economy;

/// <summary>What a new account begins with, and which names players may have.</summary>
internal sealed class NewPlayers(PlayerStore players, LocalServerSettings settings, DailyReset dailyReset, IRandomGenerator random)
{
    private const int Gold = 1000;
    private const int Gems = 60;
    private const int Dice = 3;
    private const int MaxAccountNameLength = 200;

    // No letters and digits that are read wrongly: codes are typed and dictated.
    private const string CodeLetters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789";

    private static readonly string[] Heroes = ["Fighter", "Magician", "Archer", "Thief", "Warrior", "Paladin"];

    /// <summary>Adds the player when the names allow it. The password goes to the client and is not kept.</summary>
    public CreateAccountResult TryAdd(string accountName, string nickname, out string password)
    {
        password = "";
        if (accountName.Length is 0 or > MaxAccountNameLength)
            return CreateAccountResult.InvalidRequest;
        if (players.Find(accountName) is not null)
            return CreateAccountResult.DuplicatedAccount;
        switch (CheckNickname(nickname, accountName))
        {
            case ChangeNicknameResult.InvalidRequest:
                return CreateAccountResult.InvalidRequest;
            case ChangeNicknameResult.BannedNickname:
                return CreateAccountResult.BannedNickname;
            case ChangeNicknameResult.DuplicatedNickname:
                return CreateAccountResult.DuplicatedNickname;
        }

        var player = new Player
        {
            AccountName = accountName,
            AccountCode = MakeAccountCode(),
            Nickname = nickname,
            AdminLevel = settings.LevelOfNewAccounts,
            Resources = new UserData { Gold = Gold, Cash = Gems, DiceCount = Dice, ClanDungeonChance = Consts.MaxClanDungeonChance },
            Heroes = [.. Heroes.Select(name => MakeHero(TemplateContainer<CharactersTemplate>.Find(name).Id))],
        };
        player.Decks.Add(new DeckInfo { Characters = [.. player.Heroes.Select(hero => hero.TemplateId)] });
        dailyReset.Apply(player);
        password = player.MakePassword();
        players.Add(player);
        return CreateAccountResult.Success;
    }

    public static CharacterUpgradedData MakeHero(int templateId) =>
        new(templateId, 0, 0, CharacterStatHelper.Instance.MakeDefaultCharacterSkills(templateId) ?? []);

    /// <summary>A free name for players who did not choose one yet.</summary>
    public string MakeNickname()
    {
        string nickname;
        do
        {
            nickname = "Hero" + DrawLetters(Consts.MaxNicknameLength - 4);
        }
        while (players.FindByNickname(nickname) is not null);

        return nickname;
    }

    /// <param name="accountName">Whoever wants the name. It may differ from their old one in letter case only.</param>
    public ChangeNicknameResult CheckNickname(string nickname, string accountName)
    {
        if (nickname.Length > Consts.MaxNicknameLength || !IsAllowedName(nickname))
            return ChangeNicknameResult.InvalidRequest;
        if (IsReserved(nickname))
            return ChangeNicknameResult.BannedNickname;
        return players.FindByNickname(nickname) is not { } owner || owner.AccountName == accountName ? ChangeNicknameResult.Success : ChangeNicknameResult.DuplicatedNickname;
    }

    /// <summary>Of players and clans alike.</summary>
    public static bool IsAllowedName(string name) => name.Length > 0 && NameRules.HasOnlyAllowedLetters(name);

    /// <summary>The messages of the game itself must not be forged.</summary>
    public static bool IsReserved(string name) => name.Equals(Consts.System, StringComparison.OrdinalIgnoreCase);

    private string MakeAccountCode()
    {
        string code;
        do
        {
            code = DrawLetters(8);
        }
        while (players.FindByAccountCode(code) is not null);

        return code;
    }

    private string DrawLetters(int count) => string.Concat(Enumerable.Range(0, count).Select(_ => CodeLetters[random.GetRandom(CodeLetters.Length)]));
}
