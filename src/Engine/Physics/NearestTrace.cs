/*
 * Keeps the closest contact among the visited bodies for ColliderTree.Cast, which takes a null
 * Body as a miss.
 */
using System.Numerics;

namespace Korvex.Engine.Physics;

/// <summary>Keeps the nearest hit along a ray.</summary>
internal struct NearestTrace(Vector3 origin, Vector3 direction, int layerMask) : ITraceVisitor
{
    public ColliderBody? Body { get; private set; }
    public Contact Contact { get; private set; }

    public float Visit(ColliderBody body, float limit)
    {
        // On equal fractions the body visited first stays.
        if ((body.LayerMask & layerMask) == 0 || !body.Cast(origin, direction, limit, out var contact)
            || (Body != null && contact.Fraction >= Contact.Fraction))
            return limit;

        Body = body;
        Contact = contact;
        // Lowering the limit makes the traversal skip nodes entered beyond this hit.
        return contact.Fraction;
    }
}
