/*
 * Pins down the wire format of the messages: their numbers, their JSON text and what survives
 * reading them back. JsonMessage writes and reads the protocol records, MessageKeys gives their
 * order, and MissingParts names a member that came without a value. A failure here means that the
 * other side of a connection would read something else than was meant.
 */
using MorvelCore.Network;
using Protocol.ChatAndClient;
using Protocol.ClientAndGame;
using Protocol.ClientAndGame.SharedDataModels;
using Protocol.ClientAndMatch;
using Protocol.GameWebAndClient;

namespace MorvelCore.Tests.Network;

/// <summary>What the servers of others rely on.</summary>
public sealed class ProtocolTests
{
    /// <summary>
    /// A message's number follows from its place among the messages of its protocol, so one
    /// inserted in the middle shifts those behind it. The last name of each enum has no message and
    /// is skipped.
    /// </summary>
    [Theory]
    [InlineData(typeof(CGProtocol), typeof(CGProtocolId))]
    [InlineData(typeof(GCProtocol), typeof(GCProtocolId))]
    [InlineData(typeof(CMProtocol), typeof(CMProtocolId))]
    [InlineData(typeof(MCProtocol), typeof(MCProtocolId))]
    [InlineData(typeof(CHProtocol), typeof(CHProtocolId))]
    [InlineData(typeof(HCProtocol), typeof(HCProtocolId))]
    public void Messages_have_the_numbers_that_the_protocol_lists(Type protocol, Type ids)
    {
        Assert.Equal(Enum.GetNames(ids).SkipLast(1), MessageKeys.MessagesOf(protocol).Select(message => message.Name));
    }

    /// <summary>
    /// Enums go out as numbers and the Korean name unescaped. The GameId is 2 to the power of 32
    /// plus 1, which an int could not hold. The length is 2 bytes for the message number plus 72
    /// for the body, without the 4 bytes of the frame's own length.
    /// </summary>
    [Fact]
    public void A_message_is_written_as_the_servers_read_it()
    {
        var join = JsonMessage.MakeJsonMessage(new CGProtocol.JoinGameServer("a", "앤", "t", 4294967297, GameMode.PVEStory));
        var request = JsonMessage.MakeJsonMessage(new CGProtocol.ItemRequest("b", 3, 1, 2, ItemRequestType.EquipItem));

        Assert.Equal("""{"AccountName":"a","Nickname":"앤","OneTimeToken":"t","GameId":4294967297,"GameMode":5}""", join.GetBody());
        Assert.Equal("""{"Nickname":"b","Turn":3,"RelatedItem1Id":1,"RelatedItem2Id":2,"Type":5}""", request.GetBody());
        Assert.Equal((6, 2 + 72), (request.GetProtocol(), request.GetLength()));
    }

    [Fact]
    public void A_hero_with_its_items_survives_the_way()
    {
        var item = new ItemData(7, 1001) { Owner = "Ann" };
        item.Set(1002, -1, -1);
        var items = new ItemInfo(30, [], [item]);
        items.SetDesiredItemData(1044);
        var hero = new CharacterData { TemplateId = 1002, Skills = { new CharacterSkill(5, true) }, Variables = { SkillLevels = { 1, 2 } } };
        var sent = new GCProtocol.StartRound(
            1, GameMode.PVP, 2, [new CharacterRelatedDatas("Ann", hero, items, [], [], 1, 9, "", [(StatEventType.KillEnemy, 4)])],
            [], [], [], [], 5, -1, 0);

        var message = JsonMessage.MakeJsonMessage(sent);
        var received = message.GetObjectFromJson<GCProtocol.StartRound>()!;

        // A tuple keeps its values in fields, which System.Text.Json leaves out unless told
        // otherwise.
        Assert.Contains("""{"Item1":3,"Item2":4}""", message.GetBody());
        Assert.Equal((StatEventType.KillEnemy, 4), received.AllyDatas[0].StatEvents[0]);
        Assert.Equal((1044, 30), (received.AllyDatas[0].ItemInfo.DesiredItemData.TID, received.AllyDatas[0].ItemInfo.Gold));
        Assert.Equal((1002, 2, 8), (received.AllyDatas[0].ItemInfo.ItemDatas.Find(7)!.TID2, item.GetLevel(), received.AllyDatas[0].ItemInfo.ItemDatas.capacity));
        // Writing the received object again reveals any written member that got lost or changed in
        // reading, beyond those compared above.
        Assert.Equal(message.GetBody(), JsonMessage.MakeJsonMessage(received).GetBody());
    }

    [Fact]
    public void Every_record_can_be_written_and_read()
    {
        // Finds constructors whose parameters have other names than the members: those records can only be written.
        var records = typeof(WebRecord).Assembly.GetTypes()
            .Where(type => type.Namespace?.StartsWith("Protocol.", StringComparison.Ordinal) == true)
            .Where(type => type is { IsClass: true, IsAbstract: false, IsGenericType: false } && !type.IsDefined(typeof(System.Runtime.CompilerServices.CompilerGeneratedAttribute), false));

        Assert.All(records, record => Assert.NotNull(System.Text.Json.JsonSerializer.Deserialize("{}", record, WireJson.Messages)));
    }

    /// <summary>
    /// The missing list sits one level below the response, so FindIn has to search nested records
    /// as well. It returns the name of the member, or null if nothing is missing.
    /// </summary>
    [Fact]
    public void A_round_history_without_one_of_its_lists_is_incomplete()
    {
        var history = new RoundHistoryData { SkillHistoryDatas = null! };
        var response = new GCProtocol.ReconnectGameResponse(true, 1, default, 0, 0, [], [], [], [], [], 0, false, 0, false, history, 0, 0);

        Assert.Equal("SkillHistoryDatas", MissingParts.FindIn(response));
        Assert.Null(MissingParts.FindIn(response with { RoundHistoryData = new RoundHistoryData() }));
    }

    /// <summary>
    /// Interpolation calls ToString, which is how a record would get into a log line. Passwords and
    /// tokens must not appear in it.
    /// </summary>
    [Fact]
    public void The_text_of_a_web_record_tells_no_secret()
    {
        WebRecord[] records = [new CheckTokenValid("secret"), new CreateAccountResponse { Password = "secret" }, new LoginResponse { OneTimeToken = "secret" }];

        Assert.All(records, record => Assert.DoesNotContain("secret", $"{record} {new AuthInfo { Password = "secret" }}"));
    }
}
