export function cookFxLog(_tag: string, ..._values: unknown[]): void {}
