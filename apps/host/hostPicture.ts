/** The address of a picture that the stand-in draws, or that every game has. */
export const hostPicture = (path: string) => `/pictures/host/${path}.png`;
