import { playInBrowser } from '#framework/core/playInBrowser';
import { profile } from './profile';

await playInBrowser(profile);
