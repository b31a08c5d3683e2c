import { EventTarget } from '#engine/scene/EventTarget';

/** Client state that says by named events ("garden:updated") when it changed. `Events` names their payloads. */
export class BaseModel<
  Events extends Record<string, unknown[]> = Record<string, never[]>,
> extends EventTarget<Events> {
  notify<K extends keyof Events & string>(event: K, ...payload: Events[K]): void {
    this.emit(event, ...payload);
  }

  /** Takes over the entries whose names this model already has as fields; says nothing to listeners. */
  updateProperties(record: Record<string, unknown>): void {
    for (const [name, value] of Object.entries(record)) {
      if (Object.hasOwn(this, name)) (this as Record<string, unknown>)[name] = value;
    }
  }
}
