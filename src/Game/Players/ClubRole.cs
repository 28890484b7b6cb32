namespace Korvex.Vantor.Global.User.Data;

/// <summary>A player's role in a club. Note that 0 is the leader, not "no role".</summary>
public enum ClubRole
{
    Leader = 0,
    CoLeader = 1,
    Officer = 2,
    Member = 3,
    None = 4,
}
