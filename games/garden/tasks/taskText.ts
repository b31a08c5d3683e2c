import { App } from '#framework/core/App';
import type { Fields } from '#framework/core/helpers/record';

/** A text of the task screens in the player's language, by the end of its key. */
export const taskText = (key: string, values?: Fields) =>
  App.instance.i18nManager.t(`garden_task_popup_${key}`, values);
