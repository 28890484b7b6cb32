using Vantor.Common.Challenge.Model;

namespace Korvex.Vantor.Global.Challenge.Data;

/// <summary>Converts other players' submissions to the client model.</summary>
public static class TopSubmissionDtoConverter
{
    public static TopSubmissionData ConvertDtoToData(ChallengeSubmissionDto dto) => new(
        dto.UserId, dto.UserName, dto.UserRating, dto.EventId, dto.ChallengeId, dto.Screenshot, dto.FinalRating, dto.UserLevel);
}
