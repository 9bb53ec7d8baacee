import type { Answer, SentRequest } from './exchange'

interface RequestMetric {
  /** Without an answer: none came. */
  stop(answer?: { status: number; contentType?: string; payloadSize?: number }): Promise<void>
}

/** Measures how long the back ends take, where somebody wants to know. Never fails. */
export abstract class NetworkPerformanceService {
  abstract start(request: Pick<SentRequest, 'address' | 'method'>): RequestMetric
}

export function measured({ status, headers, body }: Answer): Parameters<RequestMetric['stop']>[0] {
  return { status, contentType: headers.get('content-type') ?? undefined, payloadSize: body.length }
}
