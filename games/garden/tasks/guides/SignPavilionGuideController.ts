/** Points at the sign-in pavilion. It does nothing yet. */
export class SignPavilionGuideController {
  static tryShowOnEnter(_reason: string): void {}
}
