import { vi } from 'vitest';
import { Game } from '#engine/scene/Game';
import { pageStorage } from './pageStorage';
import { startProgram } from './program';

/** Set up before every test file. The modules stay loaded from file to file, so this gives each one a fresh page. */

vi.restoreAllMocks();
vi.unstubAllGlobals();
if (Game.isRunning) Game.running.dispose();
vi.useRealTimers();
pageStorage().clear();
startProgram();
