// What nearly every file of the game uses. The using lines of a file show what else it depends on.
global using System.Numerics;
global using Korvex.Engine;
global using Korvex.Engine.Graphics;
global using Korvex.Engine.Ui;
global using Korvex.Library.Component.Notification;
global using Korvex.Library.Component.ServiceLocator;
global using Korvex.Library.Component.ServiceLocator.Interfaces;
global using Korvex.Library.Logging;
global using Korvex.Nimbral.Libs.Core.Balancing;
global using Korvex.Quendel.Core;
global using Korvex.Vantor.System.Controllers;
global using Korvex.Vantor.System.Logging;
global using Korvex.Vantor.System.Persistence.DataAccess;
global using Korvex.Vantor.System.ServiceWrappers;
global using Nimbral.Common.Balancing.Model;
