import { BadResponseException, isRefusal, UnclearOutcomeException } from '../../core/network/errors'
import { spend } from '../../core/network/spend'
import { services } from '../../core/services'
import { t } from '../../core/translations/texts'
import { PendingRefueling } from './pendingRefueling'
import { Refueling } from './refueling'
import { type IndoorTransactionRequest, type PumpTransactionRequest, RefuelingRepository } from './refuelingRepository'
import { noteRefueling } from './runningRefueling'

const repository = () => services.get(RefuelingRepository)
const pause = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds))

/** Releases a pump, once, and answers the id of the refuelling. */
export const releasePump = (request: PumpTransactionRequest) =>
  begin({
    type: 'PREPAYMENT',
    name: `pump ${request.pumpNumber} at ${request.locationCode}`,
    send: () => repository().startPumpTransaction(request),
    async find() {
      const pending = await repository().currentPending()
      return pending?.pumpNumber === request.pumpNumber && pending.locationCode === request.locationCode
        ? pending.transactionId
        : null
    },
    unclear: t('ext.refueling.at_pump.setup.unclear'),
  })

/** Pays what the till has listed, once, and answers its id. */
export const payAtTill = (request: IndoorTransactionRequest) =>
  begin({
    type: 'INDOOR',
    name: `till ${request.transactionId}`,
    async send() {
      await repository().processIndoorTransaction(request)
      return request.transactionId
    },
    async find() {
      const refueling = await repository().currentRefueling(request.transactionId)
      return refueling && refueling.status !== 'INITIAL' ? request.transactionId : null
    },
    unclear: t('refueling.indoor.setup.unclear'),
  })

interface Beginning {
  type: 'PREPAYMENT' | 'INDOOR'
  name: string
  send: () => Promise<number | null>
  /** What has become of it, when no answer says so. */
  find: () => Promise<number | null>
  unclear: string
}

async function begin({ type, name, send, find, unclear }: Beginning) {
  let isRefused = false
  await noteRefueling({ type })
  try {
    const id = await spend<number>({
      name,
      async send() {
        try {
          const begun = await send()
          if (begun === null) throw new BadResponseException('No refuelling has begun')
          return begun
        } catch (error) {
          isRefused = isRefusal(error)
          throw error
        }
      },
      async look() {
        if (isRefused) return null
        // What was sent last may still be on its way through the back end.
        return (await find()) ?? (await pause(2000).then(find))
      },
      changes: [PendingRefueling, Refueling],
      reread: () => repository().rereadPendingRefueling(),
      unclear,
    })
    await noteRefueling({ type, transactionId: id })
    return id
  } catch (error) {
    // The next start looks what has become of it.
    if (!(error instanceof UnclearOutcomeException)) await noteRefueling(null)
    throw error
  }
}
