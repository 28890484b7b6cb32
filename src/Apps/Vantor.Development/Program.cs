/*
 * Runs the shared entry point as the development flavour, returning its exit code.
 */
using Korvex.Engine;
using Vantor;

return GameProgram.Run(BuildFlavour.Development, args);
