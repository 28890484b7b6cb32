/*
 * Gives the readers and writers of a domain the same two model references, fixed at construction.
 * The two derived bases differ only in their marker interface.
 */
namespace Korvex.Vantor.System.Persistence.DataAccess;

/// <summary>Base class of data readers and writers whose domain has both persistent and transient state.</summary>
public abstract class BaseDataAccessor<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
{
    public TPersistentModel PersistentModel { get; } = persistentModel;

    /// <summary>
    /// Stays the instance passed in. DomainModel replaces its transient model on deserialization,
    /// so an accessor built from it earlier would keep the old one.
    /// </summary>
    public TTransientModel TransientModel { get; } = transientModel;
}

/// <inheritdoc/>
public abstract class BaseDataReader<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
    : BaseDataAccessor<TPersistentModel, TTransientModel>(persistentModel, transientModel), IDataReader;

/// <inheritdoc/>
public abstract class BaseDataWriter<TPersistentModel, TTransientModel>(TPersistentModel persistentModel, TTransientModel transientModel)
    : BaseDataAccessor<TPersistentModel, TTransientModel>(persistentModel, transientModel), IDataWriter;
