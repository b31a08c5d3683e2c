/** Loads the sign-in and mic activity. There is none yet. */
export class SignMicService {
  static async loadInfo(): Promise<object | null> {
    return null;
  }
}
