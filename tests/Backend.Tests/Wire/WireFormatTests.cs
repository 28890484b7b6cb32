/*
 * Pins the protobuf bytes of the shared records, so that a changed field number, type or default
 * makes a test fail. The `Written` table feeds the theory, which serializes each record and
 * compares the whole message as hex text. The facts go the other way: they pass hand-made bytes
 * through `Read` and check the class, the values, the defaults or the exception that results. The
 * resource id and its encoded form are constants used in both directions.
 */
using Nimbral.Common.Balancing;
using Nimbral.Common.Balancing.Model;
using Nimbral.Common.Balancing.Model.Item;
using Nimbral.Common.Exceptions;
using Nimbral.Common.InboxMessage;
using Nimbral.Common.InboxMessage.Entities;
using Nimbral.Common.RecurrentReward.InboxContent;
using Nimbral.Common.Scheduling.Model;
using Nimbral.Common.Serialization;
using Nimbral.Common.Shop;
using Nimbral.Common.Shop.DTOs;
using Nimbral.Common.Shop.PricePoints;
using Nimbral.Common.User;
using Nimbral.Common.User.Metadata;
using ProtoBuf;
using Vantor.Common.Balancing.Model.ChallengeRequirement;
using Vantor.Common.Balancing.Model.Leaderboard;
using Vantor.Common.Balancing.Model.Tag;
using Vantor.Common.Challenge;
using Vantor.Common.Challenge.Cheat;
using Vantor.Common.Challenge.InboxMessage;
using Vantor.Common.Challenge.Model;
using Vantor.Common.Leaderboard;
using Vantor.Common.User;

namespace Nimbral.Tests.Wire;

/// <summary>All expected bytes were written by hand from the wire format, not by the serializer under test.</summary>
public sealed class WireFormatTests
{
    private const string WoodId = "93790d41-fd4d-4a61-a0c6-68743b28ba96";
    /// <summary>
    /// Field 1 holds 0x12 = 18 bytes: two fixed 8-byte numbers in fields 1 and 2. The first three
    /// groups of the id have their bytes reversed (93790d41 becomes 41 0d 79 93), the last two keep
    /// reading order. The whole takes 20 bytes, hence the 14 in front of it where it is nested.
    /// </summary>
    private const string WoodReference = "0a 12 09 41 0d 79 93 4d fd 61 4a 11 a0 c6 68 74 3b 28 ba 96";

    /// <summary>
    /// A tag is field number * 8 + wire type, in groups of seven bits, lowest first: 8a 45 is 10 +
    /// 69 * 128 = 8842, so field 1105 with a length. A derived class is nested under such a number,
    /// ahead of its base's own fields. Dates and durations are zigzag numbers with a unit: b4 01 is
    /// 180, meaning 90, and 10 02 marks minutes. Whoever adds a field to an expected text must
    /// recount each enclosing length.
    /// </summary>
    public static TheoryData<string, object, string> Written => new()
    {
        { "reference", ResourceRef<ItemResource>.Of(WoodId), WoodReference },
        { "id of the same resource", ResourceId.Of(WoodId), WoodReference },
        {
            "tag below two bases, zeros written, missing text not",
            new BalancingResponse
            {
                Resources = [new NamedTagResource { Id = ResourceId.Of(WoodId), Name = "Wood", Order = 3 }],
            },
            $"12 26 8a 45 05 aa 06 00 10 03 0a 14 {WoodReference} 12 04 57 6f 6f 64 18 00"
        },
        {
            "vote reward under number 2",
            new ChallengeVoteResponse { InventoryUpdateDTO = new() { Deleted = [1, 300], InventoryVersion = 5 } },
            "12 07 10 01 10 ac 02 20 05"
        },
        { "optional values: false is written, null is not",
            new ChallengeDebugPutSubmissionRequest { Hidden = false }, "50 00 60 00" },
        { "negative number in ten bytes",
            new ResourceQuantity { Quantity = -1 }, "0a 02 0a 00 10 ff ff ff ff ff ff ff ff ff 01" },
        { "date in whole days, duration in minutes",
            new Schedule { Start = new DateTime(1970, 1, 2), Duration = TimeSpan.FromMinutes(90) },
            "0a 02 08 02 12 05 08 b4 01 10 02 18 00" },
        { "date in seconds",
            new Schedule { Start = new DateTime(1970, 1, 1, 0, 0, 1) }, "0a 04 08 02 10 03 12 00 18 00" },
        { "price kind beside the base's own member",
            new ShopOfferDTO { PricePoint = new InAppPurchasePricePoint { PricePointId = "p", PlatformPriceId = "s" } },
            "08 00 20 00 2a 09 aa 06 03 0a 01 73 0a 01 70 30 00" },
        { "resource entry of an event",
            new ScheduleResourceCollectionDto
            {
                Resources = [new BalancingScheduleResourceDto { ResourceRef = ResourceRef<AbstractResource>.Of(WoodId) }],
            },
            $"0a 18 0a 16 0a 14 {WoodReference}" },
    };

    [Theory]
    [MemberData(nameof(Written))]
    public void Records_are_written_as_the_backend_reads_them(string what, object record, string expected)
    {
        var bytes = ProtobufSerializer.Serialize(record);

        // Comparing text with a message of its own makes a failure name the case and print the
        // actual bytes in full.
        Assert.True(expected == Bytes.ToText(bytes), $"{what}: {Bytes.ToText(bytes)}");
    }

    [Fact]
    public void A_tag_is_read_back_in_its_own_class()
    {
        var response = Read<BalancingResponse>($"12 26 8a 45 05 aa 06 00 10 03 0a 14 {WoodReference} 12 04 57 6f 6f 64 18 00");

        var tag = Assert.IsType<NamedTagResource>(Assert.Single(response.Resources!));
        Assert.Equal((WoodId, "Wood", 3), (tag.Id.ToString(), tag.Name, tag.Order));
    }

    [Fact]
    public void Unknown_fields_are_skipped()
    {
        // ba 3e is field 999 with two bytes of text, placed before the known fields, so the reader
        // has to step over it by its length to reach the code and the message.
        var error = Read<ExceptionDTO>("ba 3e 02 68 69 08 02 12 09 4e 6f 74 20 66 6f 75 6e 64");

        Assert.Equal((2, "Not found"), (error.Code, error.Message));
    }

    [Fact]
    public void Only_declared_enum_values_are_serialized()
    {
        // 28 03 puts the undeclared state 3 into a message of the list. Reading and writing must
        // both refuse it, while the number 5 passes unchanged as `DaysOfWeek`.
        Assert.Throws<ProtoException>(() => Read<InboxMessageListResponse>("0a 02 28 03"));
        Assert.Throws<ProtoException>(
            () => ProtobufSerializer.Serialize(new InboxMessageDto { State = (InboxMessageState)3 }));
        Assert.Equal((DaysOfWeek)5, Read<Schedule>("18 05").DaysOfWeek);
    }

    [Fact]
    public void Sub_types_are_identified_by_their_field_number()
    {
        // ea 44 is field 1101, aa 06 is 101 and c2 0c is 200. An empty message under that number
        // is enough to choose the derived class; without one the declared class is built, even
        // from the zero-length field 22 00.
        Assert.IsType<PublicVantorUserMetadata>(Read<UserDto>("1a 03 ea 44 00").UserMetadata);
        Assert.IsType<PublicUserMetadata>(Read<UserDto>("1a 02 20 07").UserMetadata);
        Assert.IsType<RecurrentTimeInboxMessageContent>(Read<InboxMessageDto>("22 03 aa 06 00").Content);
        Assert.IsType<ChallengeInboxMessageContent>(Read<InboxMessageDto>("22 03 c2 0c 00").Content);
        Assert.IsType<InboxMessageContent>(Read<InboxMessageDto>("22 00").Content);
        Assert.Null(Read<InboxMessageDto>("").Content);
    }

    [Fact]
    public void Omitted_fields_keep_the_constructors_value()
    {
        // Field 102 wraps field 1103, which holds nothing but the page size 0x14 = 20, so the
        // seven days can only come from construction.
        var board = Assert.IsType<LeaderboardSingleton>(Read<AbstractResource>("b2 06 05 fa 44 02 08 14"));
        Assert.Equal(20, board.UserLeaderboardPageSize);
        Assert.Equal(TimeSpan.FromDays(7), board.PlayerLeaderboardExpireTime);
        Assert.Empty(Read<ChallengeRatingSummary>("08 05").BonusRating);
        Assert.Equal("", Read<RankedUserLeaderboardEntry>("08 01").EntityId);
        // A nullable number keeps absence apart from zero: no field gives null, the written 08 00
        // gives 0.
        Assert.Null(Read<ChallengeRequirementDefinition>("").MinTotalStructuresAmount);
        Assert.Equal(0, Read<ChallengeRequirementDefinition>("08 00").MinTotalStructuresAmount);
        Assert.Null(Read<ChallengePickEventResponse>("").EventId);
    }

    private static T Read<T>(string bytes) => ProtobufSerializer.Deserialize<T>(Bytes.Of(bytes));
}
