/** The host app doesn't share friend requests with the garden: there never is one, and nobody asks. */
export class FriendRequestBridge {
  static async fetchPendingRequestUserIds(): Promise<Set<string>> {
    return new Set();
  }

  static async acceptRequest(id: string): Promise<boolean> {
    console.log('[FriendRequestBridge] accept request placeholder', id);
    return false;
  }
}
