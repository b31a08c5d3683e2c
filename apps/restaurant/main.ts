import { Application } from '#framework/core/Application';
import { profile } from './profile';

await new Application(profile).start();
