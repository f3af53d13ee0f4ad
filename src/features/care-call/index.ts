/** A call from the partner's team, offered only where the server names a team that takes it on. */

export { useOffersCalvora } from './hooks';
export { callTopics } from './request';
